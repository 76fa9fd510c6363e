/*
 * Ties a script instance to the client object that stands for it. The constructors move the
 * instance in and attach it at once, while a behaviour has none until Become, and its PerFrame and
 * Destroyed do nothing before then.
 */
#include "scripts/ScriptObjects.h"

using namespace brask::uikit;

DESCRIBE(ScriptView, BaseView)
DESCRIBE(ScriptController, BaseController)
DESCRIBE(ScriptModel, BaseModel)
DESCRIBE(ScriptProxy, BaseProxy)
DESCRIBE(ScriptBehaviour, Behaviour)

ScriptView::ScriptView(ScriptInstance self, const std::string& className)
    : BaseView(className), self_(std::move(self)) {
    self_.Attach(this);
}
ScriptController::ScriptController(ScriptInstance self) : self_(std::move(self)) {
    self_.Attach(this);
}
ScriptModel::ScriptModel(ScriptInstance self) : self_(std::move(self)) { self_.Attach(this); }
ScriptProxy::ScriptProxy(ScriptInstance self) : self_(std::move(self)) { self_.Attach(this); }

void ScriptBehaviour::Become(ScriptInstance self) {
    self_.emplace(std::move(self));
    self_->Attach(this);
    // Comes after Attach, so the instance already knows its client object when Created runs.
    self_->Call("Created", {Ref<Node>(&ThisNode())});
}
void ScriptBehaviour::PerFrame() {
    if (self_)
        self_->Call("PerFrame");
}
void ScriptBehaviour::Destroyed() {
    if (self_)
        self_->Call("Destroyed");
}
