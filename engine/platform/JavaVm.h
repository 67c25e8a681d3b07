#pragma once

#include <jni.h>

#include <string_view>

#include "engine/platform/Java.h"

// The real Java VM. Only this file's users know jni.h.
namespace engine::java {

// Called once, when the VM loads the library.
void setVm(JavaVM* vm);
bool hasVm();
std::optional<std::string> callVm(const std::string& className, const std::string& method, const std::string& signature,
                                  const std::vector<Argument>& arguments);

// Java's own "UTF-8" writes characters beyond the first plane as two; these go through UTF-16, which has no such twist.
// What is broken becomes U+FFFD.
std::u16string toUtf16(std::string_view text);
std::string toUtf8(std::u16string_view text);
std::optional<std::string> textOf(JNIEnv* env, jstring text);
// The text fields of these names; missing and null ones are left out.
Fields fieldsOf(JNIEnv* env, jobject object, const std::vector<const char*>& names);

}  // namespace engine::java
