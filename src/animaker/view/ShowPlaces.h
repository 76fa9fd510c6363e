// ShowPlaces: where a show takes place: the list of places, one's own and those for everybody, and going there. The
// animation maker and the studio each say what they do then.
#pragma once

#include "animaker/view/MakerModes.h"
#include "chat/panel/RoomSilence.h"
#include "core/util/Latest.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

class ShowPlace final : public Record {
    DESCRIBED(ShowPlace)
    Text id, name, icon, room_id;
};

class ShowPlaces : public GrowingList {
    DESCRIBED(ShowPlaces)

    void ShowList(EAniSceneStyple style);
    void EnterScene(const std::string& roomId);
    const std::string& SceneDataN() const {
        return sceneDataN;
    } // the room's id; "": the bare stage

protected:
    virtual bool IsWanted() const { return true; } // there is a stage to go there with
    virtual void Arrive(const Ref<Node>&) {}       // people come in there; none: nobody says where
    virtual void ShowBareStage() { sceneDataN.clear(); } // the place can't be had
    virtual void Choose(const Shared<ShowPlace>& place) { EnterScene(place->room_id); }

    int Count() const override { return int(places_.size()); }
    bool IsComplete() const override { return pages_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

    std::string sceneDataN;
    Latest entered_{this};
    RoomSilence silence_; // shows have a sound of their own

private:
    friend class ShowPlaceCell;
    void StayHere();    // instead of waiting for a place
    std::string stood_; // the place before, which has gone by then
    EAniSceneStyple eAniSceneStyple = EAniSceneStyple::None;
    ListPages<ShowPlace> pages_;
    List<Shared<ShowPlace>> places_; // that have a room: a show can only name one
};

class ShowPlaceCell final : public Behaviour {
    DESCRIBED(ShowPlaceCell)
    void Show(const Shared<ShowPlace>& place);
    void Choose();

private:
    Shared<ShowPlace> place_;
    Ref<engine::Picture> Icon;
    Ref<engine::Label> Name;
};
