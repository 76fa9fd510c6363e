/*
 * Checks the signed texts of the module and the patch and runs both in one interpreter. RunSigned
 * opens the text, compares its version with the newest one seen, creates the running domain when
 * there is none and hands it to HotUpdateScripts once the text has run. From then on CreateObject,
 * CallStatic and AddToNode turn class names into script instances. Failures on the way end in a
 * log line, and the client goes on.
 */
#include "scripts/ScriptDomain.h"

#include "assets/update/AssetMgr.h"
#include "config/AppSettings.h"
#include "config/PhoneKeys.h"
#include "engine/files/Preferences.h"
#include "scripts/ScriptObjects.h"
#include "scripts/ScriptValues.h"
#include "scripts/SignedText.h"

using namespace brask::uikit;

PerWorld<std::unique_ptr<ScriptDomain>> ScriptDomain::running_;

constexpr const char* ModulePath = "Assets/HotUpdateResources/Dll/Android/HotUpdateScripts.bytes";

// -- Files ---------------------------------------------------------------------------------------------

void ScriptDomain::StartModule() {
    auto file = AssetMgr::LoadText(ModulePath);
    if (!file)
        return Log::Info("the packages bring no scripts");
    if (auto started = Start(*file); !started)
        Log::Warning("going on without scripts: " + started.error());
}

void ScriptDomain::ApplyPatch(const std::string& file) {
    if (auto applied = RunSigned(file, "patch"); !applied)
        Log::Warning("going on without the hot patch: " + applied.error());
}

Result<void> ScriptDomain::Start(const std::string& file) { return RunSigned(file, "module"); }

// Whoever can put files on the device must not bring back an old text with its known faults.
Result<void> ScriptDomain::RunSigned(const std::string& file, const std::string& kind) {
    auto open = SignedText::Open(file, kind, AppSettings::Get("script_key"));
    if (!open)
        return engine::Failure(open.error());
    auto& preferences = engine::Preferences::Default();
    std::string key = PhoneKeys::NewestScript + kind;
    // Counted for each kind by itself, and -1 lets in a first text of version 0. With 7 stored, 6
    // is refused, while 7 and 8 pass.
    int newest = preferences.GetInt(key, -1);
    if (open->version < newest)
        return engine::Failure(Format("the {0} has version {1}, but {2} was here already", kind,
                                      open->version, newest));
    // Stored before the text runs, so a version counts as seen even if its script then fails.
    preferences.SetInt(key, open->version);

    // Made by whichever text comes first and kept for the other, so the patch finds the module's
    // globals and can replace them.
    if (!*running_)
        *running_ = std::make_unique<ScriptDomain>();
    auto ran = (*running_)->interpreter_->Run(open->text, kind);
    if (ran)
        HotUpdateScripts::Start(running_->get());
    return ran;
}

// -- What the client asks for --------------------------------------------------------------------------

Ref<Object> ScriptDomain::CreateObject(const std::string& className) {
    auto instance = ScriptInstance::New(*interpreter_, className);
    if (!instance)
        return {};
    // A copy, because the instance is moved into the new object below.
    const std::string base = instance->Base();
    if (base == "BaseView") {
        auto view = Create<ScriptView>(*std::move(instance), className);
        view->Init();
        return view;
    }
    if (base == "BaseController")
        return Create<ScriptController>(*std::move(instance));
    if (base == "BaseModel")
        return Create<ScriptModel>(*std::move(instance));
    if (base == "BaseProxy")
        return Create<ScriptProxy>(*std::move(instance));
    Log::Error(Format("the script class {0} derives from none of the client's", className));
    return {};
}

Any ScriptDomain::CallStatic(const std::string& className, const std::string& method,
                             const Any& argument) {
    // The instance lives for this one call, so nothing that a script stores in it lasts until the
    // next.
    auto instance = ScriptInstance::New(*interpreter_, className);
    return instance ? instance->CallStatic(method.c_str(), argument) : Any();
}

void ScriptDomain::AddToNode(const Ref<Node>& node, const std::string& className) {
    // The class is looked up first, so a wrong name doesn't leave an empty behaviour on the node.
    if (auto instance = ScriptInstance::New(*interpreter_, className))
        node->Add<ScriptBehaviour>()->Become(*std::move(instance));
    else
        Log::Warning("the scripts have no class " + className);
}
