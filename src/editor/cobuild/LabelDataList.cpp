/*
 * Makes the marks that hang over paintable parts and keeps them in place. InitLabel puts each mark
 * under one named holder in the UI root, and Show ties it to a renderer of the model and notes its
 * place in the world. FixedStep then turns that place into a position within the holder, whose
 * edges KeepOff sets. DeGame removes the holder and all marks with it.
 */
#include "editor/cobuild/LabelDataList.h"

#include "components/framework/SceneElement.h"
#include "components/framework/SpecaMeshData.h"
#include "editor/cobuild/SpecialSceneControl.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/templates/Template.h"
#include "engine/ui/Rectangle.h"
#include "player/CameraController.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(LabelDataList, AnimatorEditor::AddGroupBase, FIELDS(icons), METHODS(Tap))

constexpr const char* Holder = "SpecialSceneUI";

static Ref<Node> Root() {
    return brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Default);
}

Ref<LabelDataList> LabelDataList::InitLabel(const Shared<SpecaMeshData>& part, int index,
                                            const Ref<SceneElement>& element) {
    if (!element)
        return {};
    auto holder = ConstantUtils::SetUIparentValue(Root(), Holder);
    holder->SetFirstSibling();
    auto mark = engine::BuildTemplate("UI/CommonBuildScene/label", holder)->Get<LabelDataList>();
    mark->Show(part, index, element);
    return mark;
}

// Has an effect only once the holder exists. Marks need not be told, since FixedStep reads the
// holder's size anew each time.
void LabelDataList::KeepOff(float right, float top) {
    if (auto holder = Root()->Find(Holder))
        holder->Rectangle().SetOffsets({0, 0}, {-right, -top});
}

void LabelDataList::DeGame() {
    auto root = Root();
    if (auto holder = root ? root->Find(Holder) : nullptr)
        DestroyNow(holder); // at once: the next scene makes its own in this frame
}

void LabelDataList::Show(const Shared<SpecaMeshData>& part, int number,
                         const Ref<SceneElement>& element) {
    specaMeshData = part;
    index = number;
    sceneElement = element;
    SetIsLabel(Unchanged);
    // Hidden renderers count too, so an index means the same part whatever is shown at the moment.
    auto all = element->ThisNode().GetAllBelow<engine::MeshRenderer>(Inactive::Include);
    // With three renderers, index 3 finds none, and a negative one becomes huge in the cast.
    // MeshRender then stays empty, the mark is hidden and FixedStep leaves it alone.
    if (std::size_t(index) < all.size()) {
        MeshRender = all[std::size_t(index)];
        // Worked out once, so the mark does not follow a model that moves afterwards.
        place_ = MeshRender->Bounds().Centre() + part->offoset;
    }
    ThisNode().SetActive(MeshRender && part->isIcon);
}

void LabelDataList::Tap() { SpecialSceneControl::Instance()->SetOutline(this); }

void LabelDataList::SetIsLabel(State state) {
    isLabel_ = state;
    // The icons have to be in the order of State: 0 for Unchanged, 1 for Owned, 2 for ToBuy.
    for (int i = 0; i < int(icons.size()); ++i)
        icons[std::size_t(i)]->SetActive(i == state);
}

// Stands over its part, or at the screen's edge when that is out of sight.
void LabelDataList::FixedStep() {
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!camera || !MeshRender)
        return;
    constexpr float edge = 80;
    // Positions count from the holder's middle: at a width of 1000, half is 500 and a mark stays
    // within -420 and 420. std::clamp needs its lower bound not above the upper, so the holder
    // must measure at least 160 each way.
    auto within = [](float at, float half) { return std::clamp(at, edge - half, half - edge); };
    auto parent = ThisNode().Parent();
    Vector2 half = parent->Rectangle().Size() / 2;
    Vector2 at = ConstantUtils::CalWorldPositionToLocalRect(parent, place_, camera);
    ThisNode().SetLocalPosition({within(at.x, half.x), within(at.y, half.y), 0});
}
