// What the application's Java classes call. Each function hands its arguments to whoever answers in `entries()`.

#include "host/Java.h"
#include "host/Table.h"

extern "C" JNIEXPORT void JNICALL Java_org_engine_cpp_NativeUtils_addAssetPath(JNIEnv* environment, jclass, jstring key,
                                                                               jstring path) {
    host::entries().ask(host::NativeUtils, "addAssetPath", host::fromJava(environment, key),
                        host::fromJava(environment, path));
}
