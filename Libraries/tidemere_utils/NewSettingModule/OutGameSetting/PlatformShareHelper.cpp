#include "tidemere_utils/NewSettingModule/OutGameSetting/PlatformShareHelper.h"

#include "host/Java.h"

namespace {

/// Plain calls into Java. What is missing or throws answers null, and leaves no exception behind.
class Calls {
public:
    explicit Calls(JNIEnv* java) : _java(java), _frame(java) {}

    jobject text(const std::string& text) { return checked(host::toJava(_java, text)); }

    jobject make(jclass kind, const char* signature, auto... arguments) {
        const jmethodID method = checked(_java->GetMethodID(kind, "<init>", signature));
        return method ? checked(_java->NewObject(kind, method, arguments...)) : nullptr;
    }
    jobject ask(jobject object, const char* name, const char* signature, auto... arguments) {
        const jmethodID method = find(object, name, signature);
        return method ? checked(_java->CallObjectMethod(object, method, arguments...)) : nullptr;
    }
    jobject askClass(jclass kind, const char* name, const char* signature, auto... arguments) {
        const jmethodID method = checked(_java->GetStaticMethodID(kind, name, signature));
        return method ? checked(_java->CallStaticObjectMethod(kind, method, arguments...)) : nullptr;
    }
    bool tell(jobject object, const char* name, const char* signature, auto... arguments) {
        const jmethodID method = find(object, name, signature);
        if (method) _java->CallVoidMethod(object, method, arguments...);
        return method && !host::clearException(_java);
    }

private:
    template <class Result>
    Result checked(Result result) {
        return host::clearException(_java) ? nullptr : result;
    }
    jmethodID find(jobject object, const char* name, const char* signature) {
        return checked(_java->GetMethodID(_java->GetObjectClass(object), name, signature));
    }

    JNIEnv* _java;
    host::LocalFrame _frame;
};

bool startChooser(host::JavaBackend& phone, const std::string& body) {
    JNIEnv* environment = phone.environment();
    if (!environment || !phone.activity()) return false;
    Calls java(environment);
    const jclass kind = phone.findClass(environment, "android/content/Intent");
    const jobject intent =
        kind ? java.make(kind, "(Ljava/lang/String;)V", java.text("android.intent.action.SEND")) : nullptr;
    if (!intent) return false;

    java.ask(intent, "setType", "(Ljava/lang/String;)Landroid/content/Intent;", java.text("text/plain"));
    java.ask(intent, "putExtra", "(Ljava/lang/String;Ljava/lang/String;)Landroid/content/Intent;",
             java.text("android.intent.extra.TEXT"), java.text(body));
    const jobject chooser = java.askClass(kind, "createChooser",
                                          "(Landroid/content/Intent;Ljava/lang/CharSequence;)Landroid/content/Intent;",
                                          intent, java.text("share game"));
    return java.tell(phone.activity(), "startActivity", "(Landroid/content/Intent;)V", chooser ? chooser : intent);
}

}  // namespace

bool PlatformShareHelper::shareWithSystemDialog(const std::string& text, const std::string& link) {
    const std::string body = link.empty() ? text : text + " " + link;
    const auto phone = host::java();
    return phone ? startChooser(*phone, body) : host::call(host::NativeUtils, "shareText", body).found;
}
