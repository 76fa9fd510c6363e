// HotUpdateScripts: what the client asks of the hot-update script module, which the resource update
// brings and starts. Until then nothing is answered.
#pragma once

namespace brask::uikit {

// Implemented by the interpreter that runs the module.
class IScriptDomain {
public:
    virtual ~IScriptDomain() = default;
    virtual Ref<Object> CreateObject(const std::string& className) = 0; // none without such a class
    virtual Any CallStatic(const std::string& className, const std::string& method,
                           const Any& argument) = 0;
    // Makes an object of the class that acts as a behaviour of the node.
    virtual void AddToNode(const Ref<Node>& node, const std::string& className) = 0;
};

class HotUpdateScripts {
public:
    static void Start(IScriptDomain* domain) { *domain_ = domain; }
    static bool IsStarted() { return *domain_ != nullptr; }

    static Ref<Object> CreateObject(const std::string& className);
    static void AddToNode(const Ref<Node>& node, const std::string& className);
    // What that function of the class answers; none without it.
    static Any CallStatic(const std::string& className, const std::string& method,
                          const Any& argument);
    // Ids of views that live in the module, 10000 and up, and back.
    static int ViewIdOf(const std::string& className); // -1 when there is none
    static std::string ViewNameOf(int viewId);         // "" when there is none

private:
    static PerWorld<IScriptDomain*> domain_;
};

} // namespace brask::uikit
