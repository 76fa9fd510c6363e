// PartyStage: the rules of one stage of a match: who may paint, cross and fall, who earns what, and how people of the server's
// own get through it. PartyMatch runs it. A new kind derives from it and stands in PartyStage::Of; see stages/.
#pragma once

#include "localserver/games/Company.h"
#include "localserver/games/StageScene.h"
#include "proto/zodevadi.pb.h"

#include <memory>

class PartyMatch;

class PartyStage {
public:
    struct Contestant {
        std::string id;
        std::uint32_t seat, team; // 1 and 2
        enum { Plays, Crossed, Out } state = Plays;
        std::uint32_t place = 0; // of those who have crossed
    };

    static std::unique_ptr<PartyStage> Of(PartyMatch& match, const Protos::EStageRoom& room);
    virtual ~PartyStage() = default;

    virtual bool HasTeams() const { return false; }
    virtual bool CanCross() const { return false; }
    virtual bool CanFall() const { return false; }
    virtual bool HurriesOthers() const {
        return false;
    } // who crosses leaves the others half a minute

    struct Seat {
        engine::Vector3 place;
        float yaw;
    };
    virtual Seat SeatOf(const Contestant& who) const; // as clients place them, too

    // Ten times a second while it is played; Move for each of the server's own who still plays.
    virtual void Tick() {}
    virtual void Move(Companion& own, Contestant& who, double seconds) = 0;
    virtual bool IsDecided() const { return CountPlaying() == 0; }

    virtual void Over() {} // the server's own put away what they held

    // What somebody who still plays tells.
    virtual void Occupy(const Contestant&, std::uint32_t /*cell*/) {}
    virtual void Drop(const std::string& /*pane*/) {}
    virtual void Hit(const Contestant&, const Contestant& /*whom*/) {}

    virtual std::uint32_t PointsOf(const Contestant& who) const;
    std::uint32_t WinningTeam() const; // 0 when there is none

    Contestant* Find(const std::string& userId); // none: they play no more
    std::vector<Contestant> people;

protected:
    PartyStage(PartyMatch& match, const std::string& roomId) : match_(match), scene_(roomId) {}

    virtual std::uint32_t ScoreOf(std::uint32_t /*team*/) const { return 0; }
    int CountPlaying() const;
    static engine::Vector3 BesideEntrance(std::uint32_t seat); // from it: two rows of four
    void Cross(const Companion& own) const;
    void Fall(const Companion& own) const;

    PartyMatch& match_;
    StageScene scene_;
};
