// The records of `vehicle_extend` in the vehicles' table, one for each kind. They hold numbers as texts. A new one has
// what authors see before they fill it in: the meaning and, behind a bar, the usual value.
//
//   if (auto row = ReadRow<VehicleBoat>(modelId))
//       m_MaxMotor = Number(row->m_MaxMotor, m_MaxMotor);
#pragma once

namespace Vehicle {

// Has no fields of its own: what the kinds have in common, such as mass and cameraShift, is
// declared again in each, because their usual values and labels differ or may come to differ.
class VehicleClass : public Record {
    DESCRIBED(VehicleClass)
};

// Carhorn and Carengine hold plain names, with neither a bar nor a number, so they are to be read
// as texts and not through Number.
class VehicleCar final : public VehicleClass {
    DESCRIBED(VehicleCar)
    Text EngineTorque = "发动机扭矩力|6000", SteerAngle = "转向角度|25", Brake = "刹车制动力|7500",
         maxSpeed = "最大移动速度km/h|60", mass = "质量kg|2000", drag = "摩擦系数|0.1",
         WaterY = "陆地载具在水中判断高度|0.5",
         cameraShift = "摄像机位移倍数（以人物摄像机位置为基础）|1", Carhorn = "carhorn",
         Carengine = "carbegin";
};

// The car's fields and two for leaning. An untouched record gives a maxSpeed of 180 here and of 60
// for the car.
class VehicleBike final : public VehicleClass {
    DESCRIBED(VehicleBike)
    Text EngineTorque = "发动机扭矩力|1500", SteerAngle = "转向角度|40", Brake = "刹车制动力|7500",
         maxSpeed = "最大移动速度km/h|180", mass = "质量kg|850", drag = "摩擦系数|0.1",
         WaterY = "陆地载具在水中判断高度|0.5", chassisVerticalLean = "车身垂直倾斜|4.0",
         chassisHorizontalLean = "车身水平倾斜|10.0",
         cameraShift = "摄像机位移倍数（以人物摄像机位置为基础）|1", Carhorn = "carhorn",
         Carengine = "carbegin";
};

// Has the same fields as the bike, but WaterY is 0.2 instead of 0.5, maxSpeed is 60, and both
// leans are 5.
class VehicleSkateboard final : public VehicleClass {
    DESCRIBED(VehicleSkateboard)
    Text EngineTorque = "发动机扭矩力|1500", SteerAngle = "转向角度|40", Brake = "刹车制动力|7500",
         maxSpeed = "最大移动速度km/h|60", mass = "质量kg|850", drag = "摩擦系数|0.1",
         WaterY = "陆地载具在水中判断高度|0.2", chassisVerticalLean = "车身垂直倾斜|5.0",
         chassisHorizontalLean = "车身水平倾斜|5.0",
         cameraShift = "摄像机位移倍数（以人物摄像机位置为基础）|1", Carhorn = "carhorn",
         Carengine = "carbegin";
};

// Has no single drag: one pair of values counts under water and another in the air, with 3 against
// 0.1 for straight movement. WaterY is missing too, as this kind is meant to float.
class VehicleBoat final : public VehicleClass {
    DESCRIBED(VehicleBoat)
    Text m_MaxMotor = "最大动力|5000", m_FloatThreshold = "浮动限制|3.0",
         m_WaterDensity = "水密度|0.125", m_DownForce = "额外向下的力|6",
         UnderWaterDrag = "在水中阻力|3", UnderWaterAngularDrag = "在书中旋转阻力|2.8",
         AirDrag = "在水外阻力|0.1", AirAngularDrag = "在水外旋转阻力|0.05", FloatPower = "浮力|60",
         m_MaxSteerAngle = "最大转向角度|45", m_SteerSpeed = "转向速度|350", mass = "质量kg|1200",
         cameraShift = "摄像机位移倍数（以人物摄像机位置为基础）|1", Carhorn = "carhorn",
         Carengine = "carbegin";
};

// Speed has three separate limits, 5, 2 and 1 as usual values, and height has its own. The height
// in water is called mLandInWaterY here, not WaterY, so code shared with the land kinds can't read
// it by the same name.
class VehicleHotAirBalloon final : public VehicleClass {
    DESCRIBED(VehicleHotAirBalloon)
    Text engineForce = "引擎力|80000", engineAcceleration = "动力加速度|1.0",
         engineDesacceleration = "发动机减速度|0.1", smoothAddPower = "平滑添加功率|10",
         enginePower = "发动机功率|1.0", downenginePower = "下降发动机动力|0.95",
         forwardenginePower = "前进引擎动力|0.1", maxVelocity = "最大速度|5.0",
         maxZVelocity = "左右最大速度|2.0", maxUpVelocity = "最大上升速度|1",
         turnSensitive = "转向敏感|0.1", mLandInWaterY = "水中判断高度|0.5",
         mMaxHight = "最大高度|100", mass = "质量kg|9000", drag = "摩擦系数|0.1",
         cameraShift = "摄像机位移倍数（以人物摄像机位置为基础）|1", Carhorn = "carhorn",
         Carengine = "carbegin";
};

// The four forces start at 1, where the car's torque starts at 6000, so numbers can't be carried
// over from one kind to another.
class VehicleJetpack final : public VehicleClass {
    DESCRIBED(VehicleJetpack)
    Text turnForce = "转向力|1", forwardForce = "前进里|1", upForce = "攀升力|1",
         downForce = "下降力|1", rotateFactor = "下降力|5", flyHeight = "飞行高度|60",
         mass = "质量kg|1500", WaterY = "陆地载具在水中判断高度|0.5",
         cameraShift = "摄像机位移倍数（以人物摄像机位置为基础）|1", Carhorn = "carhorn",
         Carengine = "carbegin";
};

// Also of what is left as it was in a new record.
float Number(const std::string& text, float fallback);

} // namespace Vehicle
