package com.nolto.devid.http

import android.app.Application
import android.content.Context
import com.facebook.react.modules.network.OkHttpClientProvider
import expo.modules.core.interfaces.ApplicationLifecycleListener
import expo.modules.core.interfaces.Package
import java.io.File
import java.util.concurrent.TimeUnit
import okhttp3.Cache
import okhttp3.Interceptor
import okhttp3.RequestBody
import okhttp3.Response
import okio.BufferedSink

/**
 * Lets requests and pictures notice a dead line. All requests to a server share one connection. Without pings, each of
 * them would wait on a connection that leads nowhere, until Android gives it up after a quarter of an hour.
 */
class HttpClientPackage : Package {
  override fun createApplicationLifecycleListeners(context: Context): List<ApplicationLifecycleListener> =
    listOf(
      object : ApplicationLifecycleListener {
        override fun onCreate(application: Application) {
          // Requests and pictures ask for a client each. Two caches in one folder would not know of each other's files,
          // and the folder would grow without end.
          val cache = Cache(File(application.cacheDir, "http-cache"), CACHE_BYTES)
          OkHttpClientProvider.setOkHttpClientFactory {
            OkHttpClientProvider.createClientBuilder()
              .cache(cache)
              // An upload on a slow line keeps an answer to a ping waiting, so a shorter time would break it off.
              .pingInterval(20, TimeUnit.SECONDS)
              .connectTimeout(8, TimeUnit.SECONDS)
              .addInterceptor(SendOnce)
              .build()
          }
        }
      }
    )

  private companion object {
    const val CACHE_BYTES = 10L * 1024 * 1024
  }
}

/**
 * Sends no command twice. When a connection is given up, its requests go out again on the next one by themselves. The
 * first connection may still deliver them, too, and the server would carry out a command twice.
 */
private object SendOnce : Interceptor {
  override fun intercept(chain: Interceptor.Chain): Response {
    val request = chain.request()
    val body = request.body
    // The first request after a pause, which often finds a dead connection. The app itself repeats it, too.
    if (body == null || request.url.encodedPath.endsWith("/api/auth/refresh")) return chain.proceed(request)
    return chain.proceed(request.newBuilder().method(request.method, OnceOnly(body)).build())
  }

  private class OnceOnly(private val body: RequestBody) : RequestBody() {
    override fun contentType() = body.contentType()
    override fun contentLength() = body.contentLength()
    override fun writeTo(sink: BufferedSink) = body.writeTo(sink)
    override fun isOneShot() = true
  }
}
