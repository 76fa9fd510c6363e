// AniCtr: plays what one avatar does in a saved show. It stands on the avatar's top node; whoever shows the avatar
// tells it the time, in ticks of 1/60 s.
// Not in use yet: AniRoFun.
#pragma once

#include "animaker/stage/AniPicMgr.h"
#include "animaker/stage/AniPicMgrTool.h"
#include "animaker/stage/FaceShapesData.h"

class AniCtr : public Behaviour {
    DESCRIBED(AniCtr)

    Shared<AniPicMgr> aniPicMgr = Create<AniPicMgr>();
    FaceKeys faces;
    Map<std::string, Ref<Node>> boneDic; // by their names; "Root" is the avatar itself
    std::string moulddata;               // how it looks
    int maxkey = 0;                      // how long it has something to do
    int LastTime = 0;

    void SetData(const AniClips& clips, const FaceKeys& face = {});
    void TakeOver(const AniCtr& other); // does the same from now on
    void KeyMove(int time);             // plays on until its end; see AniCtr.cpp for who comes late
    void KeyMoveAll(int time);          // as it is then; the ends hold
    std::optional<AniRoPos> AniRoFun(int time, const std::string& bone) const;

    void SetMoulldData(const std::string& look) { moulddata = look; }
    const std::string& GetMouldData() const { return moulddata; }

protected:
    void Created() override;

private:
    struct AniTimePoint { // a bone, and what each clip does with it
        Ref<Node> bone;
        bool moves = false; // false: it only turns
        AniRoPos rest;
        std::vector<BoneClipAniRoPos> datas = {};
    };
    void AddBone(const Ref<Node>& bone); // the bone, and those below it
    void InitAniTimePoints();

    std::vector<AniTimePoint> aniTimePoints;
    Map<std::string, AniRoPos> rest_; // how the bones were at first
    int begin_ = -1;                  // the time at which it began; -1: not yet
    FaceOfShow face_;
};

// A player with a clock of its own: KeyMove() goes on by the time that passed.
class Reduvavu_Ani final : public AniCtr {
    DESCRIBED(Reduvavu_Ani)

    float nowTime = 0; // seconds
    using AniCtr::KeyMove;
    void KeyMove();
};

// Plays several together.
class PTKController final : public Behaviour {
    DESCRIBED(PTKController)

    List<Ref<AniCtr>> aniCtrs;
    void KeyMove(int time);
};
