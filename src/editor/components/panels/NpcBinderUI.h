// NpcBinderUI: who lives at a place of the scene: their look, and what they do there.
#pragma once

#include "core/util/Latest.h"
#include "editor/components/FlodUiBase.h"
#include "npc/people/NpcBinderComponent.h"
#include "proto/records/PersonList.h"

class GETMouldData;
class PosedFigure;
namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine

class NpcBinderUI final : public FlodUiBase<ObjComponentConfig::NpcBinderSaveData> {
    DESCRIBED(NpcBinderUI)

    void DataSet() override;
    void Exit() override;

    // Shows them with that look in place of the figure that stands there.
    void UpdataCard(int gender, const std::string& mouldid);

protected:
    void Created() override;

private:
    void OnLook(int count, const Shared<GETMouldData>& look, bool isRemoved);
    void OnAction(const Shared<AnimatorEditor::PersonList>& action);
    void OnAvatar(const Ref<Node>& avatar);
    void ShowState();

    std::shared_ptr<std::vector<Shared<GETMouldData>>> looks_; // the last one counts
    Ref<PosedFigure> figure_;
    Latest figures_{this};

    // From the template.
    Ref<engine::Button> AddNpcAction, ClothSelect, ReviewButton, RemoveActionBut;
    Ref<engine::Label> Look, Action;
};
