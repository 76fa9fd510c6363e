// How the panels of the model builder find each other. Each sets its own `Inst` when it is created.
#pragma once

class RTCBuilderModelUI;
namespace engine {
class Material;
class Mesh;
} // namespace engine

// The builder as a whole: RTCEditorMono.
class IRTCStartMono {
public:
    static inline PerWorld<Ref<IRTCStartMono>> Inst;
    virtual ~IRTCStartMono() = default;

    virtual bool isTest() const = 0;
    virtual void SetIsTest(bool isTest) = 0;
    // The panel with the shapes.
    virtual void SetRTCBuilderModel(const Ref<RTCBuilderModelUI>& panel) = 0;
    virtual Ref<RTCBuilderModelUI> rTCBuilderModel() const = 0;
    virtual Ref<Node> parentUI() const = 0; // of dialogs
    virtual bool HasChanged() const = 0;    // since it was opened
    virtual void OnSaved(const std::string& id, const std::string& models) = 0; // as a draft
};

// What can be done with the chosen model: RTCFooterToolUI.
class IRTCFooterToolUI {
public:
    static inline PerWorld<Ref<IRTCFooterToolUI>> Inst;
    virtual ~IRTCFooterToolUI() = default;

    virtual bool isCombine() const = 0; // models that are tapped are being joined
    virtual void SetIsCombine(bool isCombine) = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
    virtual void CombineFunchtion() = 0; // begins or ends joining
};

// The panel with place and surface of the chosen model: RTCApplyPlaneView.
class IRTCApplyPlaneView {
public:
    static inline PerWorld<Ref<IRTCApplyPlaneView>> Inst;
    virtual ~IRTCApplyPlaneView() = default;

    virtual void Show() = 0;
    virtual void Hide() = 0;
    virtual bool isShow() const = 0;
    virtual void SetIsShow(bool isShow) = 0;
    virtual Callback<bool> callbackShow() const = 0; // told when it is shown and hidden
    virtual void SetCallbackShow(const Callback<bool>& callback) = 0;
};

// Owns the models: RTCBuilderModelCreaat.
class IRTCBuilderModelCreaat {
public:
    static inline PerWorld<Ref<IRTCBuilderModelCreaat>> Inst;
    virtual ~IRTCBuilderModelCreaat() = default;

    virtual void NewGuid(Node& model) = 0; // becomes its name
    virtual void CombineAndCreatNew(const Ref<engine::Mesh>& mesh,
                                    std::vector<Ref<engine::Material>> materials,
                                    const Callback<bool, Ref<Node>>& callback, bool isselect) = 0;
    virtual void SetParent(const Ref<Node>& model) = 0;
    virtual void ExportObj(const Ref<Node>& objectdata, const std::string& imagebytes,
                           const Callback<const Json&, std::string>& callback) = 0;
    virtual Ref<Node> CombineGame() = 0; // what is published when nothing is chosen; or none
};
