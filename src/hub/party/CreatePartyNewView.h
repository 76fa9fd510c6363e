// CreatePartyNewView: the form for a party of one's own: its name, what happens there, and where. The user goes
// there as soon as the server has opened it; until then, and when it refuses, nothing is lost.
#pragma once

#include "core/util/Latest.h"
#include "hub/party/EHouseTyple.h"
#include "hub/party/PartyRecords.h"
#include "ui/lists/ListPages.h"

namespace engine {
class Button;
class InputField;
class ScrollView;
} // namespace engine
class CreateHouseItem;
class RoomData;

class CreatePartyNewView final : public Behaviour {
    DESCRIBED(CreatePartyNewView)

    void ChangeTopic(int topic) { topic_id = topic; }
    void ChangeTheme(int theme);
    void ChangeSceneId(const Shared<PartySceneList>& scene);
    void ViewPackChange(); // the next scenes, also after a failure

    // -- What its buttons do ----------------------------------------------------------------------------------------
    void ChooseFree(bool isOn) { ChooseHouseTyple(EHouseTyple::Free, isOn); }
    void ChooseCost(bool isOn) { ChooseHouseTyple(EHouseTyple::Cost, isOn); }
    void ChooseMine(bool isOn) { ChooseHouseTyple(EHouseTyple::Mine, isOn); }
    void ChooseAll(bool isOn) { ChooseHouseTyple(EHouseTyple::None, isOn); }
    void ShowHistory();
    void CreateFun();
    void CloseView();

    void Created() override;

private:
    void ChooseHouseTyple(EHouseTyple kind, bool isOn);
    void Reload();
    void CreateSceneItem(const List<Shared<PartySceneList>>& scenes);
    void ShowNames();
    static void SetHistroy(const std::string& name);

    // From the template.
    Ref<engine::InputField> inputField_title;
    Ref<Node> Earlier, History, HistroyName; // names of earlier parties
    Ref<Node> tran_typeItem, obj_typeItem;   // topics
    Ref<Node> tran_themeItem, obj_themeItem; // themes
    Ref<engine::ScrollView> Places;
    Ref<Node> tran_sceneView, obj_sceneItem;
    Ref<Node> Failed, NoPlaces;
    Ref<engine::Button> Go;

    int topic_id = 0, topic_theme = 0;
    EHouseTyple eHouseTyple = EHouseTyple::None;
    Shared<PartySceneList> _partySceneData; // where; none at first
    ListPages<PartySceneList> places_;
    Latest asked_{this}; // for the list
    bool isLoading = false;
};
