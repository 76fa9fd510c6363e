/*
 * Edits the look and the action that a scene element's record holds, and previews both with a
 * figure placed under the element. The buttons open libraries whose answers arrive in OnLook and
 * OnAction; both write to the record and refresh the labels through ShowState. A new look goes
 * through UpdataCard, which asks for the clothes, then for the avatar, and ends in OnAvatar, where
 * the figure takes the place of the element's Model. As those answers can come late, figures_
 * tells which request still counts; Exit ends it and shows Model again.
 */
#include "editor/components/panels/NpcBinderUI.h"

#include "avatar/CustomManager.h"
#include "components/framework/SceneElement.h"
#include "config/language/MultipleLanguageManager.h"
#include "editor/components/DecComponentTotal.h"
#include "editor/components/libraries/ActionListUI.h"
#include "editor/components/libraries/NPCListUI.h"
#include "editor/components/panels/PosedFigure.h"
#include "engine/controls/Button.h"
#include "engine/physics/RigidBody.h"
#include "engine/ui/Label.h"
#include "social/settings/SystemProxy.h"

DESCRIBE(NpcBinderUI, FoldingPanel,
         FIELDS(AddNpcAction, ClothSelect, ReviewButton, RemoveActionBut, Look, Action))

static NPCListUI& Library() { return *DecComponentTotal::Instance()->nPCListUI; }

void NpcBinderUI::Created() {
    FoldingPanel::Created();
    ClothSelect->clicked.Add({this, [] { Library().List_But_Default->Click(); }});
    AddNpcAction->clicked.Add({this, [this] {
                                   DecComponentTotal::Instance()->actionListUI->Enter(
                                       {this, &NpcBinderUI::OnAction});
                               }});
    // An empty record takes the same path as a chosen action, so the name and clip are
    // overwritten, the figure is told and the buttons are updated in one place.
    RemoveActionBut->clicked.Add(
        {this, [this] { OnAction(Create<AnimatorEditor::PersonList>()); }});
    ReviewButton->clicked.Add({this, [this] {
                                   if (figure_)
                                       figure_->PlayClip(m_Componnetdata->ActionInfo);
                               }});
}

void NpcBinderUI::DataSet() {
    FlodUiBase::DataSet();
    looks_ = std::make_shared<std::vector<Shared<GETMouldData>>>();
    Library().AddDecType(looks_, {this, &NpcBinderUI::OnLook});
    const auto& data = *m_Componnetdata;
    // The record counts gender from 0, but the avatar request counts from 1, so a stored 0 is
    // passed on as 1.
    if (!data.mould_id.empty())
        UpdataCard(data.gender + 1, data.mould_id);
    ShowState();
}

void NpcBinderUI::Exit() {
    FlodUiBase::Exit();
    // Moves on first, so that an avatar still under way fails the isWanted check in UpdataCard and
    // isn't placed after the panel has closed.
    figures_.Next();
    if (figure_)
        DestroyNow(&std::exchange(figure_, nullptr)->ThisNode()); // at once, see EditMark::Remove
    if (auto model = m_selement ? m_selement->ThisNode().Find("Model") : nullptr)
        model->SetActive(true);
}

void NpcBinderUI::OnLook(int, const Shared<GETMouldData>& look, bool isRemoved) {
    if (!look || isRemoved)
        return;
    auto& data = *m_Componnetdata;
    data.mould_id = look->mould_id;
    data.mould_name = look->mould_name;
    // A look with gender "2" is stored as 1. The fallback is the present gender plus 1, so text
    // that is no number leaves the gender as it was.
    data.gender = engine::ToInt(look->mould_gender, data.gender + 1) - 1; // there it begins at 0
    UpdataCard(data.gender + 1, data.mould_id);
    ShowState();
}

void NpcBinderUI::OnAction(const Shared<AnimatorEditor::PersonList>& action) {
    m_Componnetdata->ActionName = action->info;
    m_Componnetdata->ActionInfo = action->desc;
    if (figure_)
        figure_->PlayClip(action->desc);
    ShowState();
}

void NpcBinderUI::UpdataCard(int gender, const std::string& mouldid) {
    figures_.Next();
    // The token is taken after Next, so it belongs to this request. It is checked twice, before
    // the avatar is asked for and again when it arrives, because another look may be chosen in
    // between.
    auto dress = [=, this, isWanted = figures_.StillWanted()](const Text& wear) {
        if (!isWanted() || wear.empty())
            return;
        auto take = [=, this](const Ref<Node>& avatar) {
            if (isWanted() && m_selement)
                OnAvatar(avatar);
            else
                Destroy(avatar);
        };
        CustomManager::Instance()->CreatePlayer(gender, Callback<Ref<Node>>(this, take), wear,
                                                {.showload = true});
    };
    SystemProxy::Get()->GetAppointImage(mouldid, {this, dress});
}

void NpcBinderUI::OnAvatar(const Ref<Node>& avatar) {
    if (!avatar)
        return;
    // The old figure stays until its successor is here, so the place isn't empty while a look
    // loads.
    if (figure_)
        Destroy(&figure_->ThisNode());
    if (auto model = m_selement->ThisNode().Find("Model"))
        model->SetActive(false);
    // Physics would otherwise move the figure away from the element or let it push things.
    for (const auto& body : avatar->GetAllBelow<engine::RigidBody>(Inactive::Include))
        Destroy(body);
    avatar->SetParent(&m_selement->ThisNode());
    avatar->SetLocalPosition(Vector3::Zero);
    avatar->SetLocalAngles(Vector3::Zero);
    avatar->SetLocalScale(Vector3::One);
    figure_ = avatar->Add<PosedFigure>();
    // An action chosen while the avatar was loading is in the record by now, so it is played here.
    figure_->PlayClip(m_Componnetdata->ActionInfo);
}

void NpcBinderUI::ShowState() {
    const auto& data = *m_Componnetdata;
    ShowTranslated(Look, data.mould_id.empty()     ? "选择形象"
                         : data.mould_name.empty() ? "形象"
                                                   : std::string(data.mould_name));
    bool acts = !data.ActionInfo.empty();
    ShowTranslated(Action, !acts                     ? "选择动作"
                           : data.ActionName.empty() ? std::string(data.ActionInfo)
                                                     : std::string(data.ActionName));
    RemoveActionBut->ThisNode().SetActive(acts);
    ReviewButton->ThisNode().SetActive(acts);
}
