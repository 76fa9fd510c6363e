// Scripts that packages bring, from their signed file to a page on the screen.
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "core/events/Watcher.h"
#include "engine/data/Encode.h"
#include "engine/data/Signature.h"
#include "engine/files/Preferences.h"
#include "scripts/ScriptDomain.h"
#include "scripts/SignedText.h"
#include "tests/ui/UiRoots.h"
#include "ui/mvc/Emvc.h"
#include "ui/stack/UIManager.h"

using namespace brask::uikit;

namespace {

// A module with one page of its own, 10001, in a template that every client has.
constexpr std::string_view Module = R"(
local views = {[10001] = "TipView"}
local Helper = class("HotfixUIViewHelper")
function Helper.ValueToName(id) return views[id] or "" end
function Helper.NameToValue(name)
    for id, known in pairs(views) do if known == name then return id end end
    return -1
end

local TipView = class("TipView", BaseView)
function TipView:ParseViewCfgData()
    local settings = self:ViewCfgData()
    settings.mPrefabPath = "Load/UILoadMask"
    settings.mRootNodeLayer = UILayer.Popup
end
function TipView:OnCreate() self.count = 0 end
function TipView:OnActive()
    Watcher.Dispatch("tip", "string int", self:Frame():Name(), self.count)
    self.onMore = function(more) self.count = self.count + more end
    Watcher.On("more", "int", self.onMore)
end
function TipView:OnDeactive() Watcher.Off("more", "int", self.onMore) end
function TipView:OnDestroy() Watcher.Off("more", "int", self.onMore) end
)";

class ScriptsTest : public UiRoots {
protected:
    ScriptsTest() { AppSettings::Set("script_key", engine::ToBase64(key.open)); }

    Result<void> Start(std::string_view text, int version = 1) {
        return ScriptDomain::Start(SignedText::Seal(text, "module", version, key));
    }
    static std::string Told(const std::string& expression) {
        std::string told;
        Callback<std::string> hear = [&](const std::string& text) { told = text; };
        Watcher::On<std::string>("told", hear);
        ScriptDomain::ApplyPatch(SignedText::Seal(
            "Watcher.Dispatch('told', 'string', tostring(" + expression + "))", "patch", 1, key));
        Watcher::Off<std::string>("told", hear);
        return told;
    }
    static inline const engine::SigningKey key = engine::SigningKey::New();
};

} // namespace

TEST_F(ScriptsTest, AViewOfTheModuleOpensByItsId) {
    ASSERT_TRUE(Start(Module));
    std::string heard;
    Watcher::On<std::string, int>(
        "tip", [&](const std::string& frame, int count) { heard += frame + ToText(count) + " "; });
    auto view = UIManager::Inst()->PushView(10001);
    ASSERT_TRUE(view);
    EXPECT_EQ(view->IntViewId(), 10001);
    EXPECT_TRUE(At("UGUI/UILayerPop/TipView/UILoadMask"));
    Watcher::Dispatch<int>("more", 2);
    view->Hide();
    Watcher::Dispatch<int>("more", 5); // not heard
    view->Show();
    EXPECT_EQ(heard, "UILoadMask0 UILoadMask2 ");
    UIManager::Inst()->CloseView(view);
    Run(0.02);
    EXPECT_FALSE(Watcher::IsHeard("more"));
}

TEST_F(ScriptsTest, TheyLetTheAvatarFallWhileARoomLoads) {
    MainAccountData::Instance() = Create<MainAccountData>();
    ASSERT_TRUE(Start(Module));
    Told("UIManager.Inst():PushView(EnumUIView.LoadView):SetFallLoad(true)");
    EXPECT_TRUE(Node::FindInWorld("fall"));
}

TEST_F(ScriptsTest, OnlyWhatWasSignedRuns) {
    std::string good = SignedText::Seal(Module, "module", 5, key);
    auto changed = good;
    changed[changed.find("= 0")] = ' ';
    auto newer = good;
    newer.replace(newer.find(" 5 "), 3, " 6 ");
    for (const std::string& file :
         {changed, newer, SignedText::Seal(Module, "patch", 5, key), std::string(Module),
          SignedText::Seal(Module, "module", 5, engine::SigningKey::New()), std::string()}) {
        EXPECT_FALSE(ScriptDomain::Start(file)) << file.substr(0, 100);
        EXPECT_FALSE(HotUpdateScripts::IsStarted());
    }
    EXPECT_TRUE(ScriptDomain::Start(good));
    EXPECT_FALSE(Start(Module, 4)) << "an old one with its known faults";
    EXPECT_TRUE(ScriptDomain::Start(good)) << "the next start";
}

// Mistakes in a script end that script, not the client.
TEST_F(ScriptsTest, ScriptsStayWithinTheirLimits) {
    ASSERT_TRUE(Start(Module));
    for (const char* text :
         {"while true do end", "while true do pcall(function() while true do end end) end",
          "local t = {} while true do t[#t + 1] = ('x'):rep(1 << 20) .. #t end",
          "local function f() return f() + 1 end f()", "nonsense(", "Node.Find(nil, 'x')",
          "UIManager.Inst():PushView('x')", "coroutine.wrap(function() while true do end end)()",
          "while true do pcall(coroutine.wrap(function() while true do end end)) end",
          "setmetatable({}, {__gc = function() while true do end end})",
          "local t = {} t.t = t Watcher.Dispatch('a', 'any', t)"}) {
        log.clear();
        ScriptDomain::ApplyPatch(SignedText::Seal(text, "patch", 1, key));
        ASSERT_FALSE(log.empty()) << text;
        EXPECT_NE(log.back().find("in the scripts: "), std::string::npos) << text;
    }
    for (const char* name :
         {"io", "os", "debug", "package", "require", "load", "loadfile", "dofile", "string.dump"})
        EXPECT_EQ(Told(name), "nil") << name;
    EXPECT_EQ(Told("Emvc.Inst():ControllerMgr():GetController(EnumUIController.LoadController)"),
              "nil");
    EXPECT_TRUE(UIManager::Inst()->PushView(10001)) << "all else goes on";
}
