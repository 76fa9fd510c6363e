// DANGameGlassController: a pane that gives way: it sinks, turns white, springs back, and is gone.
#pragma once

#include "components/framework/GameObjComponent.h"
#include "engine/draw/WornMaterials.h"

class DANGameGlassController final : public GameObjComponent {
    DESCRIBED(DANGameGlassController)

    // "0|0.2|0.3|0.5|0.2": seconds until it is back (0: never), how far it sinks, seconds to sink, to stay and to rise.
    void InitCont(const std::string& keyvalue, const std::string& args);
    void SetGlassDestory(bool ismain); // once; `ismain`: by the user, so the others hear of it

    void TriggerGObj(const Ref<Node>&, const Ref<Collider>&) override { SetGlassDestory(true); }
    void LoopTriggerGObj(const Ref<Node>& user, const Ref<Collider>&, Vector3) override;

private:
    Routine Drop();
    void SetMaterial(bool isWhite);

    std::string mKeyValue;
    bool mIsDestory = false;
    float mResetTime = 0, mDownDist = 0.2f, mDownTime = 0.3f, mStayTime = 0.5f, mUpTime = 0.2f;
    engine::WornMaterials own_; // while it is white
};
