// What the client sees of the scripts' classes: a view, a controller, a model, a proxy, or a behaviour
// of a node. Each hook calls the method of that name in the script, if there is one, after the base's.
#pragma once

#include "scripts/Interpreter.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"
#include "ui/mvc/BaseView.h"

// Passes the view's hooks on to a script instance that it owns. Only OnCreate runs the base's
// version first; the other hooks here put the script call in its place.
class ScriptView final : public brask::uikit::BaseView {
    DESCRIBED(ScriptView)
    ScriptView(ScriptInstance self, const std::string& className);

    void ParseViewCfgData() override { self_.Call("ParseViewCfgData"); }
    void OnInit() override { self_.Call("OnInit"); }
    void OnCreate() override {
        BaseView::OnCreate();
        self_.Call("OnCreate");
    }
    void OnActive() override { self_.Call("OnActive"); }
    void OnDeactive() override { self_.Call("OnDeactive"); }
    void OnDestroy() override { self_.Call("OnDestroy"); }
    void OnFocus() override { self_.Call("OnFocus"); }
    void OnLostFocus() override { self_.Call("OnLostFocus"); }
    // The data goes to the script as the one argument of the call.
    void OnShowData(const Any& data) override { self_.Call("OnShowData", {data}); }

private:
    ScriptInstance self_;
};

class ScriptController final : public brask::uikit::BaseController {
    DESCRIBED(ScriptController)
    explicit ScriptController(ScriptInstance self);

    void Init() override { self_.Call("Init"); }
    void OnViewDestroyHandler() override { self_.Call("OnViewDestroyHandler"); }
    void Release() override { self_.Call("Release"); }

private:
    ScriptInstance self_;
};

class ScriptModel final : public brask::uikit::BaseModel {
    DESCRIBED(ScriptModel)
    explicit ScriptModel(ScriptInstance self);
    void Init() override { self_.Call("Init"); }

private:
    ScriptInstance self_;
};

class ScriptProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(ScriptProxy)
    explicit ScriptProxy(ScriptInstance self);
    void RegistProtocol() override { self_.Call("RegistProtocol"); }
    // The base releases first, so the script's Release runs on a proxy whose base part has already
    // let go.
    void Release() override {
        BaseProxy::Release();
        self_.Call("Release");
    }

private:
    ScriptInstance self_;
};

// Unlike the other classes here, it gets its instance after construction, through Become, which
// also calls Created with the node.
class ScriptBehaviour final : public Behaviour {
    DESCRIBED(ScriptBehaviour)
    void Become(ScriptInstance self);

    void PerFrame() override;
    void Destroyed() override;

private:
    // Empty until Become, so PerFrame and Destroyed test it before each call. A second Become
    // would replace the instance and call Created again.
    std::optional<ScriptInstance> self_;
};
