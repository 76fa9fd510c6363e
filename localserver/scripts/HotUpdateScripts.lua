-- The hot-update module of a server: pages and more that reach clients without a new version of the
-- app. `./play` signs it. What it may use of the client is listed in src/scripts/ScriptKit.cpp.

-- The ids of the module's views, 10000 and up.
local views = {[10000] = "ScriptNoteView"}

local HotfixUIViewHelper = class("HotfixUIViewHelper")

function HotfixUIViewHelper.ValueToName(id)
    return views[id] or ""
end

function HotfixUIViewHelper.NameToValue(name)
    for id, known in pairs(views) do
        if known == name then return id end
    end
    return -1
end

-- A greeting that counts hearts, to show how a view is written.
local ScriptNoteView = class("ScriptNoteView", BaseView)

function ScriptNoteView:ParseViewCfgData()
    local settings = self:ViewCfgData()
    settings.mPrefabPath = "Scripts/UIScriptNote"
    settings.mRootNodeLayer = UILayer.Popup
end

function ScriptNoteView:OnCreate()
    self.hearts = 0
    local buttons = self:Frame():Find("Dialog/Box/Buttons")
    buttons:Find("btn_heart"):Get("engine.Button"):clicked(function()
        self.hearts = self.hearts + 1
        self:Frame():Find("Dialog/Box/More"):Get("engine.Label"):SetText("♥ " .. self.hearts)
    end)
    buttons:Find("btn_close"):Get("engine.Button"):clicked(function() self:Close() end)
end
