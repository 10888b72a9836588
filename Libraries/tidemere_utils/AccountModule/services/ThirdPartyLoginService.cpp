/*
 * Asks the SDK whether the player is signed in, and runs sign-in attempts that end once. An
 * attempt lives in the model: its callback, its handled flag and a time-out job filed under the
 * model's address. Whichever comes first, answer or time-out, goes through endAttempt, which shuts
 * the other out. The lambdas hold the bare model pointer, so cancel must run before the model is
 * deleted.
 */
#include "tidemere_utils/AccountModule/services/ThirdPartyLoginService.h"

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/bridge/HostAnswers.h"
#include "hollix_sdk/HolliXClass/progress_sync/SignIn.h"
#include "tidemere_utils/ModuleLog.h"

using engine::Scheduler;
using HollixSDK::ThirdPartyLogInResult;
using tidemere::accountLog;

namespace {

constexpr char TimeOutJob[] = "ThirdPartyLoginTimeout";

void endAttempt(AccountModel* model, const ThirdPartyLogInResult& result) {
    // Set before the callback runs: if that opens a new attempt, the flag it clears is not set
    // again afterwards.
    model->setLoginCallbackHandled(true);
    Scheduler::get().unschedule(model, TimeOutJob);
    model->setLoginStatus(result.success);
    // The getter returns a copy, so the callback may install a new one without destroying the
    // function that is running.
    if (const auto callback = model->getLoginCallback()) callback(result);
}

}  // namespace

void ThirdPartyLoginService::setThirdPartyPlatform(AccountModel* model) {
    model->setPlatform(Platform::GooglePlayGameService);
    accountLog.info("[{}] 设置第三方平台: GooglePlayGameService (Android)");
}

std::string ThirdPartyLoginService::getThirdPartyPlatformName(Platform platform) {
    if (platform == Platform::GooglePlayGameService) return "GooglePlayGameService";
    return platform == Platform::iCloud ? "iCloud" : "Unknown Platform";
}

void ThirdPartyLoginService::checkLoginStatus(Platform platform, std::function<void(bool)> callback) {
    // No time limit applies here; AccountController keeps its own job for that.
    HollixSDK::check3PTLoginStatus(platform, [callback = std::move(callback)](const ThirdPartyLogInResult& result) {
        accountLog.info("[{}] check3PTLoginStatus 回调结果: {}", result.success ? "已登录" : "未登录");
        if (callback) callback(result.success);
    });
}

void ThirdPartyLoginService::tryLogin(AccountModel* model, Platform platform, AccountModel::LoginCallback callback) {
    const auto onAnswer = [model](const ThirdPartyLogInResult& result) {
        // When the time-out has already reported a failure, a late success must not report a
        // second result.
        if (model->isLoginCallbackHandled()) return accountLog.info("[{}] try3PTLogin 回调已处理过，忽略重复回调");
        accountLog.info("[{}] try3PTLogin 回调结果: {}", result.success ? "成功" : "失败");
        endAttempt(model, result);
    };
    const auto onTimeOut = [model](float) {
        accountLog.warn("[{}] try3PTLogin 超时（8秒），判定为登录失败");
        endAttempt(model, {});
    };
    // Callback and time-out are in place before the SDK is asked, so even an immediate answer
    // finds both.
    model->setLoginCallback(std::move(callback));
    Scheduler::get().scheduleOnce(onTimeOut, model, TimeOutJob, Patience);
    HollixSDK::try3PTLogin(platform, onAnswer);
    accountLog.info("[{}] 证明确实执行了 try3PTLogin 函数");
}

void ThirdPartyLoginService::cancel(AccountModel* model) {
    Scheduler::get().unschedule(model, TimeOutJob);
    // Drops the handler that waits for the host's sign-in answer, as it still points to the model.
    hollix::HostAnswers::get().logIn.exchange(nullptr);
}
