/*
 * Leads from the content update into the client. StartUpdate hands the updater a set of listeners,
 * and the result comes back to OnUpdateFinish, which goes on or lets the user choose between
 * another try and the present content. GoOn then loads what depends on new content, starts the
 * scripts, asks for the further packages and calls the caller's callback without waiting for
 * those.
 */
#include "app/UpdateScreen.h"

#include "assets/update/IUpdater.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CDNConfig.h"
#include "core/events/LoadWatcher.h"
#include "engine/files/Content.h"
#include "scripts/ScriptDomain.h"
#include "ui/dialogs/HintBillboard.h"

DESCRIBE(UpdateScreen, Behaviour, FIELDS(updater))

PerWorld<Map<std::string, bool>> UpdateScreen::updataSubPackageFinish;

void UpdateScreen::StartUpdate(const Callback<>& onUpdateFinish) {
    OnUpdateFinishAction = onUpdateFinish;
    // GoOn compares this with the edition after the update, to see whether texts and tables have
    // to be loaded again.
    edition_ = engine::Content::Edition();
    auto heard = std::make_shared<BaseUpdater>();
    heard->onMessage = [](const std::string& text) { Log::Info("HotFixUpdater message:" + text); };
    heard->onVersion = [](const std::string& text) { Log::Info("HotFixUpdater version:" + text); };
    heard->onLoadSceneFinish = [] { Log::Info("成功进入热更场景"); };
    heard->onUpdateFinish = {this, &UpdateScreen::OnUpdateFinish};
    updater->StartUpdate(heard);
}

void UpdateScreen::OnUpdateFinish(bool result) {
    if (result)
        return GoOn();
    HintBillboard::Show("更新没有完成", "请检查网络和手机空间后重试。你也可以先用现在的版本。",
                        {this,
                         [this](bool again) {
                             if (!again)
                                 return GoOn();
                             LoadWatcher::Dispatch(LoadWatcher::LoadProgressTo0);
                             // Hands over a copy, because StartUpdate takes a reference and
                             // assigns it to this same member.
                             StartUpdate(Callback<>(OnUpdateFinishAction));
                         }},
                        true, 0.2f, Colour::White, Colour::Clear, "重试", "先进入");
}

// Fonts need no loading: texts find those of the packages by the theme.
void UpdateScreen::GoOn() {
    if (edition_ != engine::Content::Edition()) { // new pages bring new texts and tables
        using MultipleLanguage::MultipleLanguageManager;
        MultipleLanguageManager::GetInstance()->InitLoaclConfig(*MainAccountData::language_version);
        CDNConfig::GetInstance()->LoadTable(*MultipleLanguageManager::cdn_url,
                                            *MainAccountData::table_version);
    }
    ScriptDomain::StartModule();
    for (const std::string& name : SubPackageNames)
        UpdateOtherPackage(name);
    OnUpdateFinishAction();
}

void UpdateScreen::UpdateOtherPackage(const std::string& name, bool checkCRC,
                                      const Callback<bool>& onUpdateFinished) {
    // Only a success is noted down below, so a package that failed is not found here and gets
    // another try.
    if (const bool* known = updataSubPackageFinish->Get(name))
        return onUpdateFinished(*known);
    // One entry per package holds all who wait for it. If two ask for the same one, the second
    // only adds its callback: there is one download and two answers, and the first one's checkCRC
    // holds for both.
    auto [waiting, isFirst] = underWay_.emplace(name);
    waiting->second.Add(onUpdateFinished);
    if (!isFirst)
        return;
    Log::Info("开始加载分包:" + name);
    auto heard = std::make_shared<BaseUpdater>();
    // The lambda keeps its own copy of the name, as the reference may be gone when the answer
    // comes.
    heard->onUpdateFinish = {this, [=, this](bool result) {
                                 if (result) { // otherwise the next who asks tries again
                                     Log::Info("分包加载成功:" + name);
                                     (*updataSubPackageFinish)[name] = true;
                                 }
                                 // Copied and taken out before anybody is called: an asker who
                                 // tries again from within its callback then starts a new download
                                 // instead of joining the finished one.
                                 auto askers = underWay_.at(name);
                                 underWay_.erase(name);
                                 askers(result);
                             }};
    updater->UpdatePackage(name, heard, checkCRC);
}
