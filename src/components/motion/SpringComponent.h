// SpringComponent: throws whoever touches it, once. WindComponent pushes those who are in it.
#pragma once

#include "components/framework/GameObjComponent.h"
#include "components/motion/InterActiveComponent.h"

namespace ObjComponentConfig {

class SpringComponentData final : public ComponentData {
    DESCRIBED(SpringComponentData)

    Text springpower = "0";
    int getspringdir = 0; // 1: along springdir, else away from the spring
    Text springdir = "0,1,0";
    int springtype = 0; // kept, not used
};

class WindComponentData final : public ComponentData {
    DESCRIBED(WindComponentData)

    Text windpower = "0";
    int getdir = 0; // 1: along winddir, else to the object's front
    Text winddir = "0,0,0";
};

} // namespace ObjComponentConfig

class SpringComponent final : public GameObjComponent {
    DESCRIBED(SpringComponent)

    void TriggerGObj(const Ref<Node>& user, const Ref<Collider>& collider) override;
};

class WindComponent final : public GameObjComponent {
    DESCRIBED(WindComponent)

    void InSideLoopTrigger(const Ref<Node>& user, const Ref<Collider>& collider) override;
    void OnInit() override { SetEnabled(true); } // whatever its settings say, it counts frames

protected:
    void PerFrame() override;
    void Disabled() override { Calm(); } // with the user still in it

private:
    void Calm();
    int blows_ = 0; // for so many frames, unless the user is still in it
};

// A platform that bounces.
class SpringLitComponent final : public InterActiveComponent {
    DESCRIBED(SpringLitComponent)

    void OnPlayerEnterPlatform(const Ref<Player>& player) override;

private:
    float JumpForce = 5;
};
