// CreatePartyItems: what one chooses from for a party of one's own: topics, themes and places.
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine
struct CFG_Vantor_Party_Topic;
struct CFG_Vantor_Party_Type;
class CreatePartyNewView;
class PartySceneList;

// A topic to pick: switched on, it gives its number to the form, which loads nothing for it.
class CreatePartyTopicItem final : public Behaviour {
    DESCRIBED(CreatePartyTopicItem)

    void SetData(const Shared<CFG_Vantor_Party_Topic>& row, const Ref<CreatePartyNewView>& form);
    void PickOn(bool isOn);

private:
    Ref<engine::Picture> rawImage_icon;
    Ref<engine::Label> txt_desc;
    Ref<CreatePartyNewView> createPartyNewView;
    // From the table's row in SetData; 0 before that.
    int topic = 0;
};

// A theme to pick. Unlike a topic it decides which places are offered, so picking it makes the
// form load them again.
class CreatePartyThemeItem final : public Behaviour {
    DESCRIBED(CreatePartyThemeItem)

    void SetData(const Shared<CFG_Vantor_Party_Type>& row, const Ref<CreatePartyNewView>& form);
    void PickOn(bool isOn);

private:
    Ref<engine::Label> txt_desc;
    Ref<CreatePartyNewView> createPartyNewView;
    int type = 0;
};

// A place to pick. It doesn't mark itself: the form marks one and unmarks the others.
class CreateHouseItem final : public Behaviour {
    DESCRIBED(CreateHouseItem)

    void SetData(const Shared<PartySceneList>& scene, const Ref<CreatePartyNewView>& form);
    void IsChoose(const Shared<PartySceneList>& scene); // whether it is this one
    void PickOn();

private:
    Ref<engine::Picture> rawImage_icon;
    Ref<Node> image_pickOn;
    Ref<engine::Label> txt_name, txt_moneyCost;
    Ref<CreatePartyNewView> createPartyNewView;
    // The whole record, as the form later needs its prices as well as its id.
    Shared<PartySceneList> partySceneList;
};
