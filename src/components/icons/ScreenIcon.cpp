/*
 * Keeps the icons in one holder under the pop-up canvas and decides when each is seen and where. A
 * subclass builds the node, adds itself, then passes its settings to Set; from then on its Place
 * is asked every frame and its OnTap runs on taps. The owner's wish is kept in IsPreShow, while
 * Fade starts the base's coming and going only when the state really changes.
 */
#include "components/icons/ScreenIcon.h"

#include "assets/download/DownLoadController.h"
#include "engine/controls/Button.h"
#include "engine/draw/Camera.h"
#include "engine/templates/Template.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Picture.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"
#include "ui/widgets/ScreenPart.h"
#include "util/ConstantUtils.h"

constexpr const char* Holder = "ScreenIcon";

static Ref<Node> Root() {
    return brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Popup);
}

// Builds the holder on first use and puts it before its siblings on every call, so that pop-ups
// added to the canvas stay in front of it.
Ref<Node> ScreenIcon::Layer() {
    auto root = Root();
    if (!root)
        return {};
    auto holder = root->Find(Holder);
    if (!holder)
        holder = engine::BuildTemplate("UI/C_ui/ScreenIcon", root);
    holder->SetFirstSibling();
    return holder;
}

// The picture is set while the node has no ScreenIcon component yet, which is why ScreenSprit is
// static and gets the image node.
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
    if (auto icons = Layer()) // the whole layer, for icons that come later, too
        icons->SetActive(show);
}

// Only looks and builds nothing: a layer that was not made yet counts as shown.
bool ScreenIcon::IsLayerShown() {
    auto root = Root();
    auto icons = root ? root->Find(Holder) : nullptr;
    return !icons || icons->IsSwitchedOn();
}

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
        // The shape is emptied so that no icon is drawn along with the picture.
        image->GetOrAdd<engine::Icon>()->SetShape(nullptr);
        auto picture = image->GetOrAdd<engine::Picture>();
        picture->SetTakesPointer(false); // taps are for the button behind it
        return PictureLoader::Show(picture, iconPath, DownType::Texture);
    }
    auto known = icons.find(iconPath);
    // A name outside the table gets the hand: "ladder" shows "up", "bell" shows "hand".
    image->GetOrAdd<engine::Icon>()->SetIcon(known == icons.end() ? "hand" : known->second);
}

void ScreenIcon::Created() {
    AddGroupBase::Created();
    // Starts unseen and lets pointers through, until its owner shows it.
    this_canvasGrounp->SetAlpha(0);
    this_canvasGrounp->SetBlocksPointers(false);
    OnClickPoint = Get<engine::Button>();
    OnClickPoint->clicked.Add({this, &ScreenIcon::OnTap});
    part_ = Get<ScreenPart>();
}

void ScreenIcon::Set(const IconWay& way) {
    isopClick = way.isopClick;
    alphaTime = way.alphaTime;
}

// With isopClick the taps tell true, false, true and so on, starting from m_isclick; without it
// each tells true. Either way the tap ends the guide's hold on the icon.
bool ScreenIcon::NextState() {
    mGuideIsUse = false;
    return isopClick ? m_isclick = !m_isclick : true;
}

// -- When it is seen, and where --------------------------------------------------------------------------------

void ScreenIcon::Group_Show() {
    IsPreShow = true;
    Fade(true);
}
void ScreenIcon::Group_Hide() {
    IsPreShow = false;
    Fade(false);
}

// While firstOpen is set, Fade does nothing and only IsPreShow follows the owner. Here the base is
// hidden first, so that it agrees with isShown_ being false before the last wish is applied.
void ScreenIcon::EndFirstOpen() {
    firstOpen = isShown_ = false;
    AddGroupBase::Group_Hide();
    Fade(IsPreShow); // as its owner last wanted it
}

void ScreenIcon::Fade(bool show) {
    // The order matters: during firstOpen the exchange is not reached, so isShown_ does not record
    // a change that never took place.
    if (firstOpen || show == std::exchange(isShown_, show))
        return;
    show ? AddGroupBase::Group_Show() : AddGroupBase::Group_Hide();
}

void ScreenIcon::LateFrame() {
    auto place = Place();
    auto camera = engine::Camera::Main();
    const bool isInView = place && camera && ConstantUtils::IsInView(*place, camera);
    // A guided icon that is out of view, or has no place at all, goes to the middle of the
    // picture, one unit before the camera.
    if (!isInView && camera && IsPreShow && mGuideIsUse)
        place = camera->ViewportToWorld({0.5f, 0.5f, 1});
    part_->Over(place);
}
