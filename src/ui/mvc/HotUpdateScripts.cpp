#include "ui/mvc/HotUpdateScripts.h"

namespace brask::uikit {

PerWorld<IScriptDomain*> HotUpdateScripts::domain_;

constexpr const char* ViewHelper = "HotUpdateScripts.HotfixUIViewHelper";

Ref<Object> HotUpdateScripts::CreateObject(const std::string& className) {
    return IsStarted() ? (*domain_)->CreateObject(className) : Ref<Object>();
}

void HotUpdateScripts::AddToNode(const Ref<Node>& node, const std::string& className) {
    if (IsStarted())
        (*domain_)->AddToNode(node, className);
    else
        Log::Warning("no scripts yet for the class " + className);
}

int HotUpdateScripts::ViewIdOf(const std::string& className) {
    Any id = IsStarted() ? (*domain_)->CallStatic(ViewHelper, "NameToValue", className) : Any();
    return id.TryAs<int>().value_or(-1);
}

std::string HotUpdateScripts::ViewNameOf(int viewId) {
    Any name = IsStarted() ? (*domain_)->CallStatic(ViewHelper, "ValueToName", viewId) : Any();
    return name.TryAs<std::string>().value_or("");
}

} // namespace brask::uikit
