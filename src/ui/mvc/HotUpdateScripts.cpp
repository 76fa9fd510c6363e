/*
 * Passes calls on to the script domain that Start sets. Before that the calls do no harm: they
 * give an empty object or an empty Any, or log a warning. The lookups of view ids go through
 * CallStatic, so they need no test of their own.
 */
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

Any HotUpdateScripts::CallStatic(const std::string& className, const std::string& method,
                                 const Any& argument) {
    return IsStarted() ? (*domain_)->CallStatic(className, method, argument) : Any();
}

int HotUpdateScripts::ViewIdOf(const std::string& className) {
    // An empty answer, as before the start, becomes -1 here.
    return CallStatic(ViewHelper, "NameToValue", className).TryAs<int>().value_or(-1);
}

std::string HotUpdateScripts::ViewNameOf(int viewId) {
    return CallStatic(ViewHelper, "ValueToName", viewId).TryAs<std::string>().value_or("");
}

} // namespace brask::uikit
