// RTCModelUpdataUI: publishes one model of the builder: with a name, a picture, a kind, a style and a price.
#pragma once

#include "editor/modelbuilder/ModelUpdateScrollView.h"
#include "net/http/UntilThere.h"
#include "ui/widgets/AddGroupBase.h"

class ElementModelTypeAndStyle;
namespace engine {
class Button;
class InputField;
class Picture;
class Texture;
} // namespace engine

class RTCModelUpdataUI final : public AnimatorEditor::AddGroupBase {
    DESCRIBED(RTCModelUpdataUI)
    static inline PerWorld<Ref<RTCModelUpdataUI>> Instance;

    Ref<Node> saveModel; // that is published

    void Group_Show() override;
    void Close();

    bool IsReleasing() const { return isReleasing_; }
    // For a user who was called away: runs once it is published. When that fails, they are asked again.
    void LeaveWhenReleased(const Callback<>& leave) { leave_ = leave; }

    void Created() override;
    void FirstRun() override;

private:
    void AskForKinds();
    void ShowKinds(const Shared<ElementModelTypeAndStyle>& kinds);
    void TypeEventHandle(int index);
    void SellToggleEventHandle(bool isOn);
    void NormalizePrice(const std::string& text);
    void CamraPhotoEventHandle();
    void ShowPicture(const Ref<engine::Texture>& picture);
    const char* WhatIsMissing() const; // or null
    void ReleaseEventHandle();
    void Publish(const Json& files, const std::string& surfaces);
    void OnPublished(const std::string& id, const std::string& spentDraft);
    void OnFailed();
    bool IsAlone() const;

    Ref<engine::Button> m_closrButton, m_cameraimage, m_releaseButton;
    Ref<engine::Picture> Photo; // shows over the button once there is one
    Ref<engine::InputField> m_nameInput, m_sellInput;
    Ref<ModelUpdateScrollView> m_typeDrop, m_styleDrop;
    Ref<Node> Kind; // what an entry of both looks like
    Ref<engine::Toggle> m_sellToggle;

    UntilThere kinds_{this};
    Shared<ElementModelTypeAndStyle> m_ElementModelTypeAndStyle;
    ModelScrollData m_typedata, m_styledata, m_stylethirddata;
    std::string dataByte; // the picture as a JPEG file
    bool isReleasing_ = false;
    Callback<> leave_; // see LeaveWhenReleased
};
