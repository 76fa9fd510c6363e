// GameObjComponent: the base of the components that are created by the name of their class. The
// user's avatar tells them when it touches one of their colliders.
//
//   class TagComponent final : public GameObjComponent {
//       DESCRIBED(TagComponent)
//       void OnInit() override { Tag = mdata<ObjComponentConfig::TagComponentData>()->tag; }
//       std::string Tag;
//   };
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/IPriorityLoad.h"

namespace engine {
class Collider;
}

class GameObjComponent : public Behaviour, public IPriorityLoad {
    DESCRIBED(GameObjComponent)
    using ComponentData = ObjComponentConfig::ComponentData;
    using Collider = engine::Collider;

    // Of the class that the record's key names. None when there is no such component.
    static Ref<GameObjComponent> AddGameComponent(const Ref<Node>& node,
                                                  const Shared<ComponentData>& record);
    void SetGuId(const std::string& id) { guid = id; }
    void Init(const Shared<ComponentData>& record);
    void Init(); // for those that a game builds itself: all their colliders count
    void Clear();

    // The settings, as their own class.
    template <class T = ComponentData>
    Shared<T> mdata() const {
        return mcomponentdata.As<T>();
    }

    // -- For subclasses: a life ------------------------------------------------------------------------
    virtual void OnAwake() {}
    virtual void OnInit() {} // the settings are there
    virtual void RegEvent() {}
    virtual void DisRegEvent() {} // also before each RegEvent
    virtual void OnClear() {}

    // -- For subclasses: the user's avatar, outside the editor -------------------------------------------
    virtual void TriggerGObj(const Ref<Node>&, const Ref<Collider>&) {}    // touches a collider
    virtual void OutTriggerGObj(const Ref<Node>&, const Ref<Collider>&) {} // and no longer
    // Again and again while it touches; the last is the place.
    virtual void LoopTriggerGObj(const Ref<Node>&, const Ref<Collider>&, Vector3) {}
    virtual void ColliderTrigger(const Ref<Node>&, const Ref<Collider>&) {} // is inside one
    virtual void ColliderTriggerOut(const Ref<Node>&, const Ref<Collider>&) {}
    virtual void InSideLoopTrigger(const Ref<Node>&, const Ref<Collider>&) {}
    virtual void UserIsLedThrough() {} // somebody has them by the hand, and they touch nothing
    virtual void OnControlPlayerMove(float, float) {} // the joystick, while this one steers

    // -- For the avatar's probe, which reports everything that it meets ------------------------------------
    void OnTriggerGObj(const Ref<Node>& object, const Ref<Collider>& collider);
    void OnOutTriggerGObj(const Ref<Node>& object, const Ref<Collider>& collider);
    void OnLoopTriggerGObj(const Ref<Node>& object, const Ref<Collider>& collider, Vector3 point);
    void OnInSideTrigger(const Ref<Node>& object, const Ref<Collider>& collider);
    void OnInSideTriggerOut(const Ref<Node>& object, const Ref<Collider>& collider);
    void OnInSideLoopTrigger(const Ref<Node>& object, const Ref<Collider>& collider);
    void ControlPlayerMove(float x, float y);

    void Play() final {}
    void Stop() final {}

protected:
    void Created() override { OnAwake(); }
    void InitComponentTrigger();
    void TakeColliders(); // hears whatever touches the object

    Shared<ComponentData> mcomponentdata;
    std::string guid;         // of the element
    bool isbuildobj = false;  // being edited
    Ref<Node> boxcolliderobj; // the box that the settings ask for, if any
    bool clear = false;

private:
    void Start();
};
