// ScreenIcon: what the icons over the things of a room share: ScreenUIIconSet stays at a place, ScreenUIIconSet2 goes
// with a node. Whoever owns one says when it may be seen; it shows while its place is in the picture.
#pragma once

#include "ui/widgets/AddGroupBase.h"

class ScreenPart;
namespace engine {
class Button;
}

struct IconWay {
    bool isopClick = false; // taps switch it on and off
    bool isNet = false;     // its picture has an address
    float alphaTime = 0;    // for coming and going
};

class ScreenIcon : public AnimatorEditor::AddGroupBase {
public:
    void Group_Show() override;
    void Group_Hide() override;
    void EndFirstOpen(); // it shows by itself again
    // An icon of the theme, or the address of a picture.
    static void ScreenSprit(const std::string& iconPath, bool isNet, const Ref<Node>& image);
    static void ScreenUIState(bool show); // all that lie over the world
    static Ref<Node> Layer();             // which they are in; none without its canvas
    static bool IsLayerShown();

    Ref<engine::Button> OnClickPoint;
    bool m_isclick = false; // what the last tap told, when taps switch it on and off
    bool firstOpen = false; // its owner shows and hides it by its CanvasGroup

protected:
    void Created() override;
    void LateFrame() override;

    // A new one below the pop-ups. None without their layer.
    static Ref<Node> Build(const std::string& key, const std::string& iconPath, bool isNet);
    void Set(const IconWay& way);
    virtual std::optional<Vector3> Place() const = 0; // none once it is gone
    virtual void OnTap() = 0;
    bool NextState(); // what this tap tells

    bool IsPreShow = false;   // its owner lets it be seen
    bool mGuideIsUse = false; // a guide points at it: out of sight, it lies in the middle

private:
    void Fade(bool show);

    Ref<ScreenPart> part_;
    bool isopClick = false;
    bool isShown_ = false;
};
