package com.nolto.devid.http

import android.app.Application
import android.content.Context
import com.facebook.react.modules.network.OkHttpClientProvider
import expo.modules.core.interfaces.ApplicationLifecycleListener
import expo.modules.core.interfaces.Package
import java.io.File
import java.net.SocketTimeoutException
import java.util.concurrent.TimeUnit
import okhttp3.Cache
import okhttp3.Call
import okhttp3.Connection
import okhttp3.ConnectionPool
import okhttp3.EventListener
import okhttp3.Interceptor
import okhttp3.Protocol
import okhttp3.RequestBody
import okhttp3.Response
import okio.BufferedSink

/**
 * Lets requests and pictures through a slow line, and notices a dead one. With HTTP/2, all of them would share one
 * connection: they would wait behind an upload, and for a quarter of an hour once the line has died.
 */
class HttpClientPackage : Package {
  override fun createApplicationLifecycleListeners(context: Context): List<ApplicationLifecycleListener> =
    listOf(
      object : ApplicationLifecycleListener {
        override fun onCreate(application: Application) {
          // Requests and pictures ask for a client each. Two caches in one folder would not know of each other's files,
          // and the folder would grow without end.
          val cache = Cache(File(application.cacheDir, "http-cache"), CACHE_BYTES)
          // Long enough for a tap after a short pause to find a connection, and short enough to keep few dead ones.
          val connections = ConnectionPool(10, 90, TimeUnit.SECONDS)
          val deadConnectionListener = object : EventListener() {
            // Many servers close a connection after five quiet seconds, but OkHttp looks for that only after ten. A
            // command would fail on such a connection, as it is sent only once. Reading from one that is still open ends
            // with the time-out. OkHttp takes another in place of one that is closed here, and sets its own time-out.
            override fun connectionAcquired(call: Call, connection: Connection) {
              if (call.request().body == null) return
              val socket = connection.socket()
              val read = runCatching {
                socket.soTimeout = 1
                socket.getInputStream().read()
              }
              if (read.exceptionOrNull() !is SocketTimeoutException) runCatching { socket.close() }
            }

            // Idle connections may be dead, too. `fetch` gives up on the thread that begins its next request, so that
            // one finds them closed. Pictures have no such header: they are given up whenever they leave the screen,
            // and on the main thread, where Android forbids this.
            override fun canceled(call: Call) {
              if (call.request().header("Accept") != null) connections.evictAll()
            }
          }
          OkHttpClientProvider.setOkHttpClientFactory {
            OkHttpClientProvider.createClientBuilder()
              .cache(cache)
              .protocols(listOf(Protocol.HTTP_1_1))
              .connectionPool(connections)
              .eventListener(deadConnectionListener)
              .connectTimeout(8, TimeUnit.SECONDS)
              // For pictures on a dead line, which nobody else gives up. The app ends its own requests earlier.
              .readTimeout(60, TimeUnit.SECONDS)
              .addInterceptor(SendOnce)
              .addNetworkInterceptor(AskByTag)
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
 * Never asks whether an answer has changed since a time: the stored one may have been for the last user, and the next
 * one's may be older. A tag names the content itself. Pictures, which have no such header, are the same for everybody.
 */
private object AskByTag : Interceptor {
  override fun intercept(chain: Interceptor.Chain): Response {
    val request = chain.request()
    if (request.header("Accept") == null) return chain.proceed(request)
    return chain.proceed(request.newBuilder().removeHeader("If-Modified-Since").build())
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
