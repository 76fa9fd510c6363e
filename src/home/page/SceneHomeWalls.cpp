// The part of SceneHomeForm for walls and floors: a sign at each leads to what they can be covered with.
#include "building/EditorBuildManager.h"
#include "building/HomeTasks.h"
#include "building/LookStep.h"
#include "core/events/MessageTypes.h"
#include "editor/bars/BuildTextureBar.h"
#include "editor/catalogue/ObjListView.h"
#include "editor/page/DecorateView.h"
#include "home/manager/SceneHomeManager.h"
#include "home/manager/SceneHomeSpawn.h"
#include "home/page/SceneHomeForm.h"
#include "proto/records/ItemData.h"
#include "proto/records/texturedata.h"

#include <algorithm>

using Mox_SceneHome::HomeParts;

// -- The signs -------------------------------------------------------------------------------------------------------

void SceneHomeForm::InitElementData() {
    // Taking the old signs away first lets this run again without leaving two signs at one part.
    ClearSpeItems();
    for (const auto& [id, area] : Home()->sceneHomeSpawn->areabuilddic())
        for (const char* part : HomeParts)
            if (auto bar = CreateBuildElementList(id, part))
                decoratelistbars.push_back(bar);
}

void SceneHomeForm::ClearSpeItems() {
    // The list is emptied before the signs are cleared, so it holds none that are already gone.
    for (const auto& bar : std::exchange(decoratelistbars, {}))
        bar->Clear();
}

// In the middle of its pieces. What users put there isn't one.
Ref<BuildTextureBar> SceneHomeForm::CreateBuildElementList(int area, const std::string& part) {
    const auto& spawn = Home()->sceneHomeSpawn;
    const auto* built = spawn->areabuilddic().Get(area)->parts.Get(part);
    // An empty result makes InitElementData skip the part, so it gets no sign.
    if (!built || !built->node || part == "wall_indoor")
        return {};
    Vector3 sum;
    Ref<BuildObject> first;
    int count = 0;
    for (const auto& piece : built->builds) {
        const auto& entry = piece->mbuildata->elementData;
        if (entry->caneditor(false))
            continue;
        constexpr float eyes = 2;
        Vector3 way = piece->ThisNode().Position() - built->node->Position();
        // Offsets are taken from the part's node. A wall piece that starts less than 1 above it
        // counts as 2 high, so that the sign hangs at eye level and not at the foot: wall pieces
        // at heights 0 and 3 give (2 + 3) / 2 = 2.5.
        sum += {way.x, entry->iswall() && way.y < 1 ? eyes : way.y, way.z};
        first = first ? first : piece;
        ++count;
    }
    // With no piece counted, count is 0 too, so this also guards the division below.
    if (!first)
        return {};
    auto bar = partbar->ThisNode().Copy(barparent)->Get<BuildTextureBar>();
    bar->Init(built->node);
    bar->m_mbuild = first;
    if (auto scene = spawn->mfamilyscene->Find(area)) {
        // The place of the part in HomeParts, counted from 1: the third name gives "3".
        auto number = std::ranges::find(HomeParts, part) - std::begin(HomeParts) + 1;
        bar->SetSpeData2(scene->scene_id, ToText(number));
    }
    Vector3 middle = sum / float(count);
    bar->SetFollow(middle.x, middle.y, middle.z);
    bar->SetVisible(!first->hide());
    bar->clicked.Add({this, &SceneHomeForm::OnClickTextureItem});
    return bar;
}

// At most one sign stays visible. An index that fits none, such as -1, hides them all, as does
// visible being false.
void SceneHomeForm::OnSetHomeGuidePoint(bool visible, int index) {
    for (std::size_t i = 0; i < decoratelistbars.size(); ++i)
        decoratelistbars[i]->SetVisible(visible && int(i) == index);
}

void SceneHomeForm::OnClickTextureItem(const Ref<BuildTextureBar>& bar) {
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, nullptr);
    Watcher::Dispatch(MessageTypes::movehandleholdup);
    // The form is shown before it is handed the sign that was clicked.
    decorateview->ShowForm();
    decorateview->OnClickTextureItem(bar);
}

// -- Covering them -----------------------------------------------------------------------------------------------------

void SceneHomeForm::ForPieces(const Ref<BuildObject>& build,
                              const std::function<void(BuildObject&, int surface)>& cover) {
    // Finds the part that build belongs to and covers its pieces together, not just the one
    // clicked. The two lists run in step: surfaces[i] is the surface of pieces[i]. They are filled
    // before the change, because LookStep::Take is given the pieces along with it.
    LookStep::Pieces pieces;
    std::vector<int> surfaces;
    const auto& spawn = Home()->sceneHomeSpawn;
    for (const auto& [id, area] : spawn->areabuilddic())
        for (const auto& [name, part] : area.parts) {
            auto scene = spawn->mfamilyscene->Find(id);
            if (!scene || std::ranges::find(part.builds, build) == part.builds.end())
                continue;
            // Maps an element id to the surface that can be covered, counted from 1, while cover
            // gets it from 0: a stored 3 is passed on as 2. Pieces whose id isn't in it keep their
            // look.
            auto covered = scene->GetExtendData(name);
            for (const auto& piece : part.builds)
                if (const int* surface = covered.Get(piece->mbuildata->elementData->element_id)) {
                    pieces.push_back(piece);
                    surfaces.push_back(*surface - 1);
                }
        }
    LookStep::Take(pieces, [&] {
        for (std::size_t i = 0; i < pieces.size(); ++i)
            cover(*pieces[i], surfaces[i]);
    });
    mmanager->buildmanager->openeditor = true; // there are changes
}

void SceneHomeForm::OnApplyBuildTextureBar(const Ref<BuildObject>& build, int index,
                                           const Shared<texturedata>& tdata) {
    ClickDot("设置材质");
    // A negative index takes the covering off, and tdata isn't read for that. With any other index
    // tdata must be there, as its material is saved on the surface of each piece.
    ForPieces(build, [&](BuildObject& piece, int surface) {
        if (index < 0)
            piece.TakeOffMaterials();
        else
            piece.SaveMaterial(surface, *tdata);
    });
    // What the guide applies changes the walls as usual, but doesn't count as a step or a task
    // done.
    if (index == ByGuide)
        return;
    HomeTasks::StepDone(tdata);
    HomeTasks::Tell(HomeTaskType::DecorateWall);
}

void SceneHomeForm::OnApplyBuildColor(const Ref<BuildObject>& build, Colour colour) {
    ClickDot("设置颜色");
    // A colour is saved without a surface number, yet still only on the pieces that ForPieces
    // finds a surface for.
    ForPieces(build, [&](BuildObject& piece, int) { piece.SaveMaterial(colour); });
}
