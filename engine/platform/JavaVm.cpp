/*
 * Talks to a running Java VM through JNI. setVm keeps the machine and the game's class loader;
 * after that callVm can be used from any thread, since environment() attaches those the VM doesn't
 * know. A call finds class and method, fits the arguments to the signature, and turns the result
 * into a C++ text before its Frame gives Java's objects back. Exceptions are cleared where they
 * appear and become a null answer or a field left out. Texts cross as UTF-16 and are UTF-8 on this
 * side.
 */
#include "engine/platform/JavaVm.h"

#include <atomic>

#include "engine/base/Log.h"
#include "engine/base/Utf8.h"

namespace engine::java {

namespace {

const std::string package = "com/tarnix/q7302/";

std::atomic<JavaVM*> vm = nullptr;
// Native threads find only the system's classes by name; this loader finds the game's. Never released.
jobject classLoader = nullptr;
// Set before classLoader, so findClass needs to test only the loader.
jmethodID loadClass = nullptr;

// A thread that the VM doesn't know yet is known to it from here until the thread ends.
JNIEnv* environment() {
    struct Attached {
        JNIEnv* env = nullptr;
        bool ours = false;
        ~Attached() {
            if (ours) vm.load()->DetachCurrentThread();
        }
    };
    // One for each thread. Its destructor detaches only what was attached here; Java's own threads
    // are left as they are.
    thread_local Attached attached;
    JavaVM* machine = vm;
    if (!machine) return nullptr;
    void* env = nullptr;
    // Also the way for later calls from a thread that was attached below.
    if (machine->GetEnv(&env, JNI_VERSION_1_4) == JNI_OK) return static_cast<JNIEnv*>(env);
#ifdef __ANDROID__
    // Android's header wants a JNIEnv** here, the desktop's a void**.
    attached.ours = machine->AttachCurrentThread(&attached.env, nullptr) == JNI_OK;
#else
    attached.ours = machine->AttachCurrentThread(&env, nullptr) == JNI_OK;
    attached.env = static_cast<JNIEnv*>(env);
#endif
    return attached.ours ? attached.env : nullptr;
}

// Answers whether something was thrown; it goes no further.
bool thrown(JNIEnv* env) {
    // While an exception is pending most JNI calls aren't allowed, so each call that may throw is
    // followed by this before the next.
    if (!env->ExceptionCheck()) return false;
    env->ExceptionClear();
    return true;
}

// Everything that Java hands out meanwhile is given back at the end: a native thread has no other moment for it.
class Frame {
public:
    // When no frame could be opened there is none to pop, and popping would end somebody else's.
    explicit Frame(JNIEnv* env) : _env(env), _open(env->PushLocalFrame(32) == 0) {}
    ~Frame() {
        if (_open) _env->PopLocalFrame(nullptr);
    }
    Frame(const Frame&) = delete;
    Frame& operator=(const Frame&) = delete;

private:
    JNIEnv* _env;
    bool _open;
};

jclass findClass(JNIEnv* env, const std::string& name) {
    const std::string full = name.find('/') == std::string::npos ? package + name : name;
    // The loader wants dots where FindClass wants slashes: "GameActivity" becomes
    // "com/tarnix/q7302/GameActivity" and then "com.tarnix.q7302.GameActivity". The class is a
    // local reference, good until the caller's Frame ends.
    if (classLoader) {
        std::string dotted = full;
        for (char& c : dotted) c = c == '/' ? '.' : c;
        const jobject found = env->CallObjectMethod(classLoader, loadClass, env->NewStringUTF(dotted.c_str()));
        return thrown(env) ? nullptr : static_cast<jclass>(found);
    }
    const jclass found = env->FindClass(full.c_str());
    return thrown(env) ? nullptr : found;
}

jstring javaText(JNIEnv* env, const std::string& text) {
    // Not by NewStringUTF: it expects Java's modified UTF-8, which writes characters above U+FFFF
    // differently.
    const auto units = toUtf16(text);
    return env->NewString(reinterpret_cast<const jchar*>(units.data()), jsize(units.size()));
}

// The arguments as the signature wants them; null when they don't fit it.
std::optional<std::vector<jvalue>> valuesFor(JNIEnv* env, std::string_view signature,
                                             const std::vector<Argument>& arguments) {
    constexpr std::string_view textType = "Ljava/lang/String;";
    if (!signature.starts_with('(')) return std::nullopt;
    // Each argument takes its type off the front. With a text and two ints,
    // "Ljava/lang/String;II)V" shrinks to "II)V", "I)V" and ")V".
    signature.remove_prefix(1);
    std::vector<jvalue> values;
    for (const auto& argument : arguments) {
        jvalue value{};
        if (const int* number = std::get_if<int>(&argument); number && signature.starts_with('I')) {
            value.i = *number;
        } else if (const float* real = std::get_if<float>(&argument); real && signature.starts_with('F')) {
            value.f = *real;
        } else if (const auto* text = std::get_if<std::string>(&argument); text && signature.starts_with(textType)) {
            value.l = javaText(env, *text);
        } else {
            return std::nullopt;
        }
        values.push_back(value);
        signature.remove_prefix(signature.front() == 'L' ? textType.size() : 1);
    }
    // With too few arguments a type is still left before the bracket, so this catches them too.
    if (signature != ")V" && signature != ")Ljava/lang/String;") return std::nullopt;
    return values;
}

}  // namespace

void setVm(JavaVM* machine) {
    vm = machine;
    JNIEnv* env = environment();
    if (!env) return;
    const Frame frame(env);
    // Works by name because JNI_OnLoad calls setVm: there FindClass uses the loader of the class
    // that loaded the library. If it fails, classLoader stays null and findClass goes on with
    // FindClass.
    const jclass activity = env->FindClass((package + "GameActivity").c_str());
    if (thrown(env) || !activity) return;
    const jmethodID getLoader =
        env->GetMethodID(env->GetObjectClass(activity), "getClassLoader", "()Ljava/lang/ClassLoader;");
    const jobject loader = env->CallObjectMethod(activity, getLoader);
    if (thrown(env) || !loader) return;
    loadClass =
        env->GetMethodID(env->FindClass("java/lang/ClassLoader"), "loadClass", "(Ljava/lang/String;)Ljava/lang/Class;");
    // The local reference ends with the frame; a global one holds on all threads.
    classLoader = env->NewGlobalRef(loader);
}

bool hasVm() {
    return vm != nullptr;
}

std::optional<std::string> callVm(const std::string& className, const std::string& method, const std::string& signature,
                                  const std::vector<Argument>& arguments) {
    JNIEnv* env = environment();
    if (!env) return std::nullopt;
    const Frame frame(env);
    const jclass found = findClass(env, className);
    const jmethodID id = found ? env->GetStaticMethodID(found, method.c_str(), signature.c_str()) : nullptr;
    // A method that isn't found leaves an exception behind, so thrown must run even though id is
    // null.
    if (thrown(env) || !id) {
        log("Java has no %s.%s%s", className.c_str(), method.c_str(), signature.c_str());
        return std::nullopt;
    }
    const auto values = valuesFor(env, signature, arguments);
    if (!ENGINE_CHECK(values, "The arguments don't fit the Java method's signature")) return std::nullopt;

    // A method without a result answers this empty text; null is kept for failure.
    std::optional<std::string> result = std::string();
    if (signature.ends_with('V')) {
        env->CallStaticVoidMethodA(found, id, values->data());
    } else {
        const auto text = static_cast<jstring>(env->CallStaticObjectMethodA(found, id, values->data()));
        // Only looks, without clearing: textOf mustn't run with an exception pending, and the
        // check below still has to see it. A null String becomes an empty text.
        if (!env->ExceptionCheck()) result = textOf(env, text).value_or("");
    }
    if (thrown(env)) {
        log("Java's %s.%s failed", className.c_str(), method.c_str());
        return std::nullopt;
    }
    return result;
}

std::u16string toUtf16(std::string_view text) {
    std::u16string units;
    for (const char32_t c : charactersOf(text)) {
        // Such a character takes two units. 0xD7C0 is 0xD800 less 0x40, which takes off the
        // 0x10000: U+1F600 gives 0xD83D and 0xDE00.
        if (c >= 0x10000) {
            units += char16_t(0xD7C0 + (c >> 10));
            units += char16_t(0xDC00 + (c & 0x3FF));
        } else {
            units += char16_t(c);
        }
    }
    return units;
}

std::string toUtf8(std::u16string_view units) {
    std::u32string characters;
    for (std::size_t i = 0; i < units.size(); ++i) {
        char32_t c = units[i];
        if (c >= 0xD800 && c < 0xE000) {
            // The way back: 0xD83D and 0xDE00 give 0x1F400 + 0x200 = U+1F600, and ++i skips the
            // second half. A half without its partner becomes U+FFFD.
            const bool pair = c < 0xDC00 && i + 1 < units.size() && (units[i + 1] & 0xFC00) == 0xDC00;
            c = pair ? ((c - 0xD7C0) << 10) + (units[++i] - 0xDC00) : 0xFFFD;
        }
        characters += c;
    }
    return utf8From(characters);
}

std::optional<std::string> textOf(JNIEnv* env, jstring text) {
    if (!text) return std::nullopt;
    std::u16string units(std::size_t(env->GetStringLength(text)), u'\0');
    env->GetStringRegion(text, 0, jsize(units.size()), reinterpret_cast<jchar*>(units.data()));
    return toUtf8(units);
}

Fields fieldsOf(JNIEnv* env, jobject object, const std::vector<const char*>& names) {
    Fields fields;
    if (!object) return fields;
    const Frame frame(env);
    const jclass type = env->GetObjectClass(object);
    for (const char* name : names) {
        const jfieldID id = env->GetFieldID(type, name, "Ljava/lang/String;");
        // A field that is missing or isn't a String throws; cleared here, it costs only itself and
        // the next name can be tried.
        if (thrown(env) || !id) continue;
        if (auto text = textOf(env, static_cast<jstring>(env->GetObjectField(object, id)))) fields[name] = *text;
    }
    return fields;
}

}  // namespace engine::java
