// VehicleBase: the base of all that people drive: its seats and who sits there, its sounds and lights, and how it moves
// while somebody else drives. A kind of vehicle finds its own parts when it is created, and moves by itself:
//
//   void BoatBase::Created() {
//       BoatController::Created();                    // first, up to VehicleBase's
//       mVehicleType = VehicleType::waterVehicle;
//       mVehicleKingType = VehicleKingType::Boat;
//       InitCollider({});                             // seats and sounds; the wheels that others see turn
//       InitDataConfig("9988");                       // what the table says of it
//   }
//   void BoatController::FixedStep() {
//       if (IsDrivenHere()) Push(mPowerInput);        // from -1 to 1
//   }
//
// Whoever overrides Created, FixedStep or PerFrame calls the base's. Seating and the driver's inputs are
// VehicleManager's.
// Not in use yet: IsPlayCarMusic.
#pragma once

#include "engine/physics/RigidBody.h"
#include "room/SyncPositionBase.h"
#include "vehicles/VehicleKinds.h"
#include "vehicles/VehicleRecords.h"
#include "vehicles/VehicleSeat.h"

namespace engine {
class SoundSource;
}

namespace Vehicle {

class VehicleBase : public SyncPositionBase {
    DESCRIBED(VehicleBase)

    // Reads the row of the vehicles' table; each kind has a record of its own.
    virtual void InitDataConfig(const std::string& /*modelId*/) {}
    std::string mVehicleName;    // of its model
    std::string mConfigModel_id; // the row of the table that counts
    VehicleType MVehicleType() const { return mVehicleType; }
    VehicleKingType MVehicleKingType() const { return mVehicleKingType; }
    const Ref<engine::RigidBody>& MRigid() const { return mRigid; }
    float cameraShift = 1; // how far the camera goes, for each unit that it is away from people

    // -- Seats; none for what is no seat, or when it is taken -------------------------------------------------------
    VehicleRoleIKPoint* GetRoleIKPoint(const Ref<Node>& trigger);
    VehicleRoleIKPoint* GetRoleIKPoint(unsigned seatIndex);
    VehicleRoleIKPoint* GetRoleIKPoint(const std::string& userId);
    unsigned GetRoleIKPointSeatIndex(const Ref<Node>& trigger); // VehicleRoleIKPoint::None
    unsigned GetRoleIKPointSeatIndex(const std::string& userId);
    Ref<Node> GetRoleIKPointColl(unsigned seatIndex); // its trigger
    Ref<Node> GetRoleIKPointNullColl();               // the trigger of the first free seat
    int GetRoleSeatNum() const;                       // how many are taken
    List<std::string> GetRoleRideList() const;        // by whom

    VehicleRoleIKPoint* PlayerEnterVehicle(const std::string& userId, const Ref<Node>& avatar,
                                           const Ref<Node>& trigger);
    VehicleRoleIKPoint* PlayerExitVehicle(const std::string& userId, const Ref<Node>& avatar);
    void VehicleHaveExit();       // everybody
    bool HasGroundBeside() const; // some seat, to get out onto or in from
    void PushAside() const;       // the user, if they stand where it is put or left

    // -- Who drives -------------------------------------------------------------------------------------------------
    enum State { Blocked = -1, Parked, DrivenHere, DrivenElsewhere };
    void SetVehicleState(int state);
    int VehicleState() const { return mVehicleState; }
    bool IsDrivenHere() const { return mVehicleState == DrivenHere; }
    void LetGo(); // inputs at rest, and the brake on

    float mHorizontalInput = 0, mVerticalInput = 0, mPowerInput = 0; // -1 to 1
    bool mBrakeInput = false;
    bool mIsBrake = true; // it stands; its engine is heard when it sets out

    // -- What others see --------------------------------------------------------------------------------------------
    Protos::SyncVehicle GetSyncVehicle() override;
    void SetSyncPosition(const Protos::SyncVehicle& place); // it goes there smoothly
    void PutAt(Vector3 position, Vector3 angles);           // is there at once
    // From where it was placed; a second later, once it lies still, nothing moves it any more.
    void Drop();

    // -- Water: a kind that floats asks for the surface -------------------------------------------------------------
    std::optional<float> WaterHeight() const; // none where there is no water
    static std::optional<float> WaterHeight(Vector3 place);
    bool VehicleIsInWater() const; // the water is too deep to drive
    float mLandInWaterY = 1;       // from this depth on
    // How high the ground is, if there is any within so many metres below: nothing that may go away.
    static std::optional<float> GroundBelow(Vector3 place, float way,
                                            const engine::RigidBody* passing = nullptr);
    // Layers of things that a vehicle isn't put into, such as a bench that would hold it. The user doesn't count, as they
    // get in.
    static int Obstacles() { return ~engine::Layers::Mask({"player", "Water"}); }

    // -- Sounds and lights ------------------------------------------------------------------------------------------
    void LoadAudioClip(const std::string& engine, const std::string& horn);
    void PlayCarEngine();
    bool PlayCarHorn(); // false when it has none
    bool PlayCarMusic();
    bool IsPlayCarHorn() const; // it has one that is silent
    bool IsPlayCarMusic() const;
    int CarLightShow(); // switches them: 1 on, 0 off, -1 when it has none
    void SetCarLightShow(bool on);
    bool IsCarLightShown() const;
    bool HaveCarLight() const { return bool(mCarLightObj); }
    bool HaveCarHorn() const { return bool(mCarHornObj); }

protected:
    void Created() override;  // takes the body; kinds go on from there
    void PerFrame() override; // follows whoever drives elsewhere

    // -- For kinds --------------------------------------------------------------------------------------------------
    void InitCollider(const List<Ref<Node>>& wheels);
    // A row's record, after what all kinds share was taken from it: mass, drag, camera and sounds. None, and a word in
    // the log, when there is no such row.
    template <class R>
    Shared<R> ReadRow(const std::string& modelId) {
        auto row = engine::FromJson<R>(RowOf(modelId));
        if (!row)
            return {};
        mRigMass = Number(row->mass, mRigMass);
        if constexpr (requires { row->drag; })
            mRigDrag = Number(row->drag, mRigDrag);
        if constexpr (requires { row->WaterY; })
            mLandInWaterY = Number(row->WaterY, mLandInWaterY);
        cameraShift = Number(row->cameraShift, cameraShift);
        LoadAudioClip(row->Carengine, row->Carhorn);
        mConfigModel_id = modelId;
        return row;
    }
    Ref<Node> GetRoleIKPointTran(const Ref<Node>& place) const; // the node that its name stands for
    void SetCentreOfMass();    // to "centerOfMass", or below the vehicle
    void Settle(bool isStill); // in each fixed step, the end of a drop
    void ComeOff(Vector3 way); // what it lies on: a bush, a beach
    void SetFxShow(bool show);
    void SetHideColliderShow(bool show);

    VehicleType mVehicleType = VehicleType::landVehicle;
    VehicleKingType mVehicleKingType = VehicleKingType::Bike;
    Ref<engine::RigidBody> mRigid;
    float mRigMass = 1000, mRigDrag = 0.1f;
    float mDropTime = 1;

private:
    static Json RowOf(const std::string& modelId);
    void MakeSeats();
    VehicleRoleIKPoint CreateRoleIKPoint(const Ref<Node>& seat, unsigned seatIndex);
    Vector3 WayOut(const VehicleRoleIKPoint& seat) const;
    void SetVehicleObjLayer(const Ref<Node>& part, std::string_view layer);
    void VehicleInterpolate();
    static void Bend(const Ref<Node>& avatar, const VehicleRoleIKPoint& seat);
    static void Straighten(const Ref<Node>& avatar, const VehicleRoleIKPoint& seat);

    std::vector<VehicleRoleIKPoint> mAllSeat; // the driver's first
    std::vector<VehicleWheelRotateSync> mAllWheel;
    Ref<Node> mHideCollider, mFxParent, mCarLightObj;
    Ref<engine::SoundSource> mCarHornObj, mCarEngineObj, mCarMusicObj;
    int mVehicleState = Parked;

    // Where it is and was, as whoever drives has told.
    Vector3 beforeReceivePos, receivePos;
    Quaternion beforeReceiveRot, receiveRot;
    bool issync = false;
    double receiveTime = 0;
};

} // namespace Vehicle
