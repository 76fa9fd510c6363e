// SingPersonActionComponent: a seat, or another place where one person does something. Icons offer what is free to
// who comes near; whoever sits there is seen there by everybody.
#pragma once

#include "components/framework/ComponentUniBase.h"
#include "components/seats/SeatPlace.h"
#include "games/singing/SingPersonActionSaveData.h"

class PlayerSet;
class RoleBase;
class ScreenUIIconSet2;
struct SharedBy;
namespace Protos {
struct SinglePersonActionSync;
}

class SingPersonActionComponent final
    : public ComponentUniBase<ObjComponentConfig::SingPersonActionSaveData> {
    DESCRIBED(SingPersonActionComponent)

    static bool InitObject(const Ref<SceneElement>& element,
                           const Shared<ObjComponentConfig::BoxExtendSaveData>& box,
                           const Shared<ObjComponentConfig::IconPositonSaveData>& icon,
                           const Shared<ObjComponentConfig::ComponentData>& record);
    static void Share(); // hears where the others sit

    void InitComplete() override;
    void Play() override; // the user has come near
    void Stop() override;
    void ActionEndEvent(const Ref<PlayerSet>& avatar); // it gets up
    void Use(bool sits);                     // the user sits down, or gets up, without an icon
    Listeners<Ref<PlayerSet>, bool> changed; // somebody sat down, or got up

protected:
    void Created() override;
    void Disabled() override;
    void Destroyed() override;

private:
    void Enter();
    Ref<ScreenUIIconSet2> MakeIcon(const std::string& name, Vector3 at, const Ref<Node>& person);
    void ActionUIEventHandle(bool state, const Ref<ScreenUIIconSet2>& icon);
    int Choose(const Ref<ScreenUIIconSet2>& icon) const; // -1: nothing is free
    int FindPlace(const Ref<PlayerSet>& avatar) const;   // -1: it isn't here
    int OwnPlace() const;
    void SceneQuit();
    void TellAgain();
    int Taken() const;
    bool IsOffered(const SeatPlace& place) const;

    std::optional<Vector3> WhereToStand(const SeatPlace& place) const;
    void Lock(bool isSeated);
    void UseIcon(bool isSeated);
    void UseCamera(bool isSeated);
    void Report(bool begins, int index);

    static void NetSync(const Protos::SinglePersonActionSync& message, const SharedBy& by);
    void Remove(const Ref<PlayerSet>& avatar); // which is here
    void Apply(const std::string& userId, int index, bool sits);

    std::vector<SeatPlace> places_;  // made when first needed
    std::vector<Ref<Node>> anchors_; // of the icons
    double Excutetimer = 0;          // when the user sat down
    bool isLocked_ = false;          // and only the button gets them up
    // By users: who sat before their seat was there.
    static inline PerWorld<Map<std::string, std::pair<std::string, int>>> waiting_;
};
