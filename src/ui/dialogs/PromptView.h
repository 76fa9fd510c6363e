// PromptView: the page of PromptController's messages.
#pragma once

#include "ui/mvc/BaseView.h"

class PromptForm;

// Holds no message state of its own; text, timing and callback live in the form.
class PromptView final : public brask::uikit::BaseView {
    DESCRIBED(PromptView)
    PromptView()
        : BaseView({.mPrefabPath = "PersonCenter/PromptView", .mRootNodeLayer = UILayer::Popup}) {}

    // Same as the one below, at speed 1.
    void ShowPromp(const std::string& message, const Callback<>& callback);
    void ShowPromp(const std::string& message, float speed, const Callback<>& callback);
    void SetStyle(const std::string& atlas, const std::string& style, Vector2 size);

    void OnCreate() override;
    void OnActive() override;

private:
    // Found in OnCreate, so ShowPromp and SetStyle need a created page.
    Ref<PromptForm> mform;
};
