// SeatComponent: what seats share, those for one as those for two. Icons offer what is free to who stands there; whoever
// sits there is seen there by everybody, also by those who come later. A kind of seat makes its places, and says which of
// them can be taken.
#pragma once

#include "components/framework/TypedComponent.h"
#include "components/seats/SeatPlace.h"

struct SharedBy;

class SeatComponent : public TypedComponent {
public:
    void InitComplete() override;
    void Play() override { Offer(); } // the user has come near
    void Stop() override;
    void Offer() override;
    bool HasRoom();                                // for one more
    bool HasOnly(const std::string& userId) const; // that user sits here, and nobody else
    bool Use(bool sits); // the user sits down, or gets up, without an icon; false: they can't
    void Pose() const;   // as when they sat down, after something that they did there
    void ActionEndEvent(const Ref<PlayerSet>& avatar); // it gets up, or has left the room
    Listeners<Ref<PlayerSet>, bool> changed;           // somebody sat down, or got up

protected:
    using Icon = Ref<ScreenUIIconSet2>;

    void Created() override;
    void Disabled() override;
    void Destroyed() override;

    // -- What kinds of seats differ in ---------------------------------------------------------------------------
    virtual void MakePlaces() = 0; // the others know them by their numbers
    virtual bool IsOffered(const SeatPlace& place) const = 0;
    virtual std::optional<Vector3> WhereToStand(const SeatPlace& place) const = 0; // none: there
    virtual void Tell(int index, bool sits) const = 0;
    virtual void OnUser(bool /*sits*/) {} // what else begins and ends with that
    virtual void Adapt() {}               // the user's place to who else is there
    virtual float LongestHop() const { return 0.3f; }

    // `picture` is the address of one of its own, if any.
    Icon MakeIcon(const std::string& name, const Ref<Node>& anchor, const SeatPlace& place,
                  const std::string& picture);
    int FindPlace(const Ref<PlayerSet>& avatar) const; // -1: it isn't here
    void SitUserDown(int index); // they may come from another place of this seat

    // What somebody else has told.
    static void Hear(ComponentClass kind, const std::string& guid, int index, bool sits,
                     const SharedBy& by);

    std::vector<SeatPlace> places_; // made when first needed

private:
    void Enter();
    void OnTap(bool state, const Icon& icon);
    int Choose(const Icon& icon) const; // -1: nothing is free
    void OnChanged(const Ref<PlayerSet>& avatar, bool sits);
    void GetUserUp();
    void Remove(const Ref<PlayerSet>& avatar); // which is here
    void Apply(const SharedBy& by, int index, bool sits);
    void TellAgain();
    void Report(bool begins, int index);

    double Excutetimer = 0; // when the user sat down
};
