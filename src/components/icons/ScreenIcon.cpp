#include "components/icons/ScreenIcon.h"

#include "assets/download/DownLoadController.h"
#include "components/icons/BesideFace.h"
#include "components/icons/FreeParts.h"
#include "engine/controls/Button.h"
#include "engine/scene/Frame.h"
#include "engine/templates/Template.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "player/CameraController.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

constexpr const char* Holder = "ScreenIcon";

static Ref<Node> Root() {
    return brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Popup);
}

Ref<Node> ScreenIcon::Layer() {
    auto root = Root();
    if (!root)
        return {};
    auto holder = ConstantUtils::SetUIparentValue(root, Holder);
    holder->SetFirstSibling();
    return holder;
}

Ref<Node> ScreenIcon::Build(const std::string& key, const std::string& iconPath, bool isNet) {
    auto holder = Layer();
    if (!holder)
        return {};
    auto icon = engine::BuildTemplate("UI/C_ui/interactui", holder);
    icon->SetName(key);
    ScreenSprit(iconPath, isNet, icon->Find("Image"));
    return icon;
}

void ScreenIcon::ScreenUIState(bool show) {
    if (auto icons = Layer()) // also for those that come later
        icons->SetActive(show);
}

bool ScreenIcon::IsLayerShown() {
    auto root = Root();
    auto icons = root ? root->Find(Holder) : nullptr;
    return !icons || icons->IsSwitchedOn();
}
bool ScreenIcon::MayShow(const Node& icon) { return IsLayerShown() && !FreeParts::Touch(icon); }

void ScreenIcon::ScreenSprit(const std::string& iconPath, bool isNet, const Ref<Node>& image) {
    // What scenes call them.
    static const std::map<std::string, std::string> icons = {
        {"action", "sit"}, {"ladder", "up"},         {"qc_zb_bt", "game"},
        {"door", "door"},  {"cart", "cart"},         {"home", "home"},
        {"like", "like"},  {"like-on", "like-on"},   {"follow", "person-add"},
        {"chair", "sit"},  {"sleep", "bed"},         {"tv", "video"},
        {"drink", "cup"},  {"wardrobe", "wardrobe"}, {"chat", "chat"},
        {"flag", "flag"},  {"trophy", "trophy"},     {"mic", "mic"}};
    if (isNet) {
        image->GetOrAdd<engine::Icon>()->SetShape(nullptr);
        auto picture = image->GetOrAdd<engine::Picture>();
        picture->SetTakesPointer(false); // taps are for the button behind it
        return PictureLoader::Show(picture, iconPath, DownType::Texture);
    }
    auto known = icons.find(iconPath);
    image->GetOrAdd<engine::Icon>()->SetIcon(known == icons.end() ? "hand" : known->second);
}

void ScreenIcon::Created() {
    AddGroupBase::Created();
    this_canvasGrounp->SetAlpha(0);
    this_canvasGrounp->SetBlocksPointers(false);
    OnClickPoint = Get<engine::Button>();
    OnClickPoint->clicked.Add({this, &ScreenIcon::OnTap});
    engine::OnStage(engine::Stage::Late, {this, &ScreenIcon::Follow}); // after the camera
}
void ScreenIcon::Destroyed() { engine::OffStage(engine::Stage::Late, {this, &ScreenIcon::Follow}); }

void ScreenIcon::Set(const IconWay& way) {
    isopClick = way.isopClick;
    alphaTime = way.alphaTime;
    keepsPlace_ = way.keepsPlace;
}

bool ScreenIcon::NextState() {
    mGuideIsUse = false;
    return isopClick ? m_isclick = !m_isclick : true;
}

// -- When it is seen, and where --------------------------------------------------------------------------------

void ScreenIcon::Group_Show() { IsPreShow = true; }
void ScreenIcon::Group_Hide() {
    IsPreShow = false;
    Fade(false); // a tap in this frame no longer reaches it
}

// Its owner may have left it hidden while the user stands there.
void ScreenIcon::EndFirstOpen() {
    firstOpen = isShown_ = false;
    AddGroupBase::Group_Hide();
}

void ScreenIcon::Fade(bool show) {
    if (show == std::exchange(isShown_, show))
        return;
    show ? AddGroupBase::Group_Show() : AddGroupBase::Group_Hide();
}

// One that was moved may not cover another, whose taps it would take.
Vector2 ScreenIcon::BesideOthers(Vector2 place, float side) const {
    constexpr float Gap = 8;
    const float width = ThisNode().Rectangle().Width(), reach = width + Gap;
    const auto& icons = ThisNode().Parent()->Children();
    auto isCovered = [&](const auto& node) {
        auto icon = node->template Get<ScreenIcon>();
        return icon && icon != this && icon->isShown_ &&
               (Vector2(node->LocalPosition()) - place).Length() < width;
    };
    for (std::size_t i = 0; i < icons.size(); ++i) {
        auto other = std::ranges::find_if(icons, isCovered);
        if (other == icons.end())
            break;
        const Vector2 at((*other)->LocalPosition());
        const float up = place.y - at.y;
        place.x = at.x + std::copysign(std::sqrt(reach * reach - up * up), side);
    }
    return place;
}

void ScreenIcon::Follow() {
    auto place = Place();
    auto camera = CameraController::GetInstance()->GetCamera();
    bool isSeen = place && camera && ConstantUtils::IsInView(*place, camera);
    if (isSeen && OnClickPoint->IsHeld()) // it might jump to the other side of the face
        return;
    constexpr Vector3 Away{1e5f, 0, 0};
    if (!isSeen && IsPreShow && mGuideIsUse) {
        ThisNode().SetLocalPosition({});
        return Fade(true);
    }
    auto at = [&] {
        const Vector2 over =
            ConstantUtils::CalWorldPositionToLocalRect(ThisNode().Parent(), *place, camera);
        const bool isOffered = IsPreShow || this_canvasGrounp->Alpha() > 0; // many stand in a room
        if (keepsPlace_ || !isOffered)
            return over;
        const Vector2 size = ThisNode().Rectangle().Size();
        const Vector2 beside =
            BesideFace(ThisNode(), size.x, BesideButtons(ThisNode(), size, size.y / 2, over));
        return beside == over ? over : BesideOthers(beside, beside.x - over.x);
    };
    ThisNode().SetLocalPosition(isSeen ? Vector3(at()) : Away);
    if (!firstOpen)
        Fade(IsPreShow && isSeen && MayShow(ThisNode()));
}
