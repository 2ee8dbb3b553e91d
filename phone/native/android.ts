import { spawnSync } from 'node:child_process';
import { globSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join } from 'node:path';
import { autolinking, projectRoot } from '../../scripts/expo.ts';

/** What JavaScript gets when it reads a member of a native module. `promise` is a function that returns one. */
type Kind = 'function' | 'promise' | 'value' | 'class';
export type Members = Record<string, Kind>;

type ExpoModule = { members: Members; viewNames: string[]; viewProps: string[]; viewEvents: string[] };

/** The modules and views that the Android app contains, by name. */
export type Android = {
  /** Modules of React Native and its libraries. Those of Expo are built in another way. */
  modules: Record<string, Members>;
  expoModules: Record<string, ExpoModule>;
  views: string[];
};

/**
 * Reads the Android sources of the installed packages, found with the tools that the Gradle build uses. So when an
 * update of a package removes a module or a function, `npm run phone` fails where the app still uses it.
 */
export function readAndroid(): Android {
  const { reactNativePath, dependencies } = findLinked<{
    reactNativePath: string;
    dependencies: Record<string, { root: string }>;
  }>('react-native-config');
  const libraries = [reactNativePath, ...Object.values(dependencies).map(({ root }) => root)].map(readLibrary);

  const { modules: packages } = findLinked<{ modules: { projects: { sourceDir: string }[] }[] }>('resolve');
  const expoModules = packages
    .flatMap(({ projects }) => projects)
    .flatMap(({ sourceDir }) => readExpoModules(sourceDir));
  return {
    modules: Object.assign({}, ...libraries.map(({ modules }) => modules)),
    views: [...libraries.flatMap(({ views }) => views), ...expoModules.flatMap(viewsOf)],
    expoModules: Object.fromEntries(expoModules),
  };
}

function findLinked<Answer>(command: string): Answer {
  const { stdout, stderr } = spawnSync(process.execPath, [autolinking, command, '--platform', 'android', '--json'], {
    cwd: projectRoot,
    encoding: 'utf8',
  });
  if (!stdout) throw new Error(stderr);
  return JSON.parse(stdout);
}

/** React Native's code generator. It reads how a module is declared, in TypeScript or Flow. */
type Codegen = {
  combineSchemasInFileList: (folders: string[], platform: string) => { modules: Record<string, Specification> };
};
type Specification = { type: string; moduleName: string; spec: { methods: Method[] } };
type Method = { name: string; typeAnnotation: { returnTypeAnnotation?: { type: string } } };

const reactNative = createRequire(createRequire(import.meta.url).resolve('react-native/package.json'));
const codegen: Codegen = reactNative('@react-native/codegen/lib/cli/combine/combine-js-to-schema');

function readLibrary(root: string): Pick<Android, 'modules' | 'views'> {
  const { codegenConfig } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'));
  if (!codegenConfig) return { modules: {}, views: [] };
  const { modules } = codegen.combineSchemasInFileList([join(root, codegenConfig.jsSrcsDir ?? 'src')], 'android');
  const sources = ['android', 'common', 'Common', 'ReactAndroid', 'ReactCommon/react/nativemodule']
    .map((folder) => readSources(join(root, folder)))
    .join();
  // Some specifications are for iOS alone: on Android, nothing implements them.
  const implemented = new Set(allIn(sources, /\b(Native\w+?)(?:Cxx)?Spec\b/g));
  return {
    modules: Object.fromEntries(
      Object.entries(modules)
        .filter(([name, { type }]) => type === 'NativeModule' && implemented.has(name))
        .map(([, { moduleName, spec }]) => [moduleName, Object.fromEntries(spec.methods.map(memberOf))]),
    ),
    // A few views have one name in JavaScript and another in Java.
    views: [
      ...allIn(sources, /\b(?:REACT_CLASS|VIEW_CLASS_NAME|NAME)\b[^="]*=\s*"(\w+)"/g),
      ...allIn(sources, /"(\w+)" to "(?:RCT|Android)\w+"/g),
    ],
  };
}

function memberOf({ name, typeAnnotation }: Method): [string, Kind] {
  return [name, typeAnnotation.returnTypeAnnotation?.type === 'PromiseTypeAnnotation' ? 'promise' : 'function'];
}

/** The names under which the app asks for the views of a module. */
function viewsOf([name, { viewNames }]: [string, ExpoModule]): string[] {
  return [`ViewManagerAdapter_${name}`, ...viewNames.map((view) => `ViewManagerAdapter_${name}_${view}`)];
}

function readExpoModules(folder: string): [string, ExpoModule][] {
  return globSync('src/main/**/*.kt', { cwd: folder }).flatMap((file) => {
    const source = readFileSync(join(folder, file), 'utf8');
    const [, quoted, constant] = /^\s*(?:Name|@ExpoModule)\((?:"(\w+)"|(\w+))\)/m.exec(source) ?? [];
    const name = quoted ?? source.match(new RegExp(`\\b${constant}\\s*=\\s*"(\\w+)"`))?.[1];
    return name ? [[name, readExpoModule(source)]] : [];
  });
}

/** A module names its members in a definition, `AsyncFunction("read")`, or marks them, `@JS suspend fun read()`. */
function readExpoModule(source: string): ExpoModule {
  const functions = allIn(source, /\b(?:Static)?Function(?:<.*?>)?\(\s*"(\w+)"/g);
  const promises = allIn(source, /\b(?:Static)?AsyncFunction(?:<.*?>)?\(\s*"(\w+)"/g);
  const values = allIn(source, /\b(?:Constant|Property)(?:<.*?>)?\(\s*"(\w+)"/g);
  const marked = /@JS\b(?:\s*@[\w:]+(?:\(.*?\))?)*\s*/.source;
  functions.push(...allIn(source, new RegExp(`${marked}fun (\\w+)`, 'g')));
  promises.push(...allIn(source, new RegExp(`${marked}suspend fun (\\w+)`, 'g')));
  values.push(...allIn(source, new RegExp(`${marked}val (\\w+)`, 'g')));
  const classes = allIn(source, /\bClass(?:<.*?>)?\(\s*"?(\w+)/g);
  const all = (names: string[], kind: Kind) => names.map((name): [string, Kind] => [name, kind]);
  return {
    members: Object.fromEntries([
      ...all(functions, 'function'),
      ...all(promises, 'promise'),
      ...all(values, 'value'),
      ...all(classes, 'class'),
    ]),
    viewNames: allIn(source, /\bName\("(\w+)"\)/g).slice(1),
    viewProps: allIn(source, /\bProp\("(\w+)"/g),
    viewEvents: allIn(source, /"(on[A-Z]\w+)"/g),
  };
}

function readSources(folder: string): string {
  return globSync('**/*.{kt,java,h}', { cwd: folder })
    .map((file) => readFileSync(join(folder, file), 'utf8'))
    .join('\n');
}

function allIn(source: string, pattern: RegExp): string[] {
  return Array.from(source.matchAll(pattern), ([, name = '']) => name);
}
