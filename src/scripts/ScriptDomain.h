// ScriptDomain: runs the hot-update module and the hot patch, which the resource packages bring. Both
// are signed texts; without a valid one the client goes on with what it was built with.
//
//   ScriptDomain::StartModule(); // then HotUpdateScripts finds its classes
#pragma once

#include "scripts/Interpreter.h"
#include "ui/mvc/HotUpdateScripts.h"

class ScriptDomain final : public brask::uikit::IScriptDomain {
public:
    static void StartModule();                       // of the main package, if it has one
    static void ApplyPatch(const std::string& file); // runs beside the module and may change it

    // What StartModule does with the file's bytes.
    static Result<void> Start(const std::string& file);

    Ref<Object> CreateObject(const std::string& className) override;
    Any CallStatic(const std::string& className, const std::string& method,
                   const Any& argument) override;
    void AddToNode(const Ref<Node>& node, const std::string& className) override;

private:
    static Result<void> RunSigned(const std::string& file, const std::string& kind);

    std::shared_ptr<Interpreter> interpreter_ = Interpreter::Start();
    static PerWorld<std::unique_ptr<ScriptDomain>> running_;
};
