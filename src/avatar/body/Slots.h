// The slots of an avatar: what it can wear, and the parts of its face and body that can be changed. Servers
// and stored looks know their numbers.
#pragma once

namespace VantaClient {

ENUM(ClothType, Lianyiqun = 1, Shangyi = 2, Xiazhuang = 3, Changtongwa = 4, Xiezi = 5, Shiping = 6,
     Taozhuang = 7, Dingzhi = 8, Toushi = 9, Yanjing = 10, Kouzhao = 11, Ershi = 12, Xianglian = 13,
     Shoubiao = 14, Shoutao = 15, Shouchiwu = 16, Pijian = 17, Qita = 18, SpecialModel = 28,
     Short_Xiazhuang = 30, PingXiezi = 50)

ENUM(FaceType, Hair = 1, Face = 2, Eye = 3, Pupil = 4, EyeBrow = 5, Nose = 6, Ear = 7, Mouth = 8,
     FaceDecorate = 9, EyeShadow = 10, Blush = 11, Eyeliner = 12, Skin = 13, Body = 24, Breast = 25,
     Top = 26, Xiazhi = 27, PupilBase = 28, PupilMask = 29, FaceMask = 30, EyeLash = 31, Head = 33,
     Yaotun = 35)

// The pages of the avatar editor.
ENUM(ECustomStyple, None, NieLian, Body, Cloth, Ornament, Scene, Motion)

ENUM(EnumModelStyle, Real = 0, Toon = 1001, Star = 1002)

} // namespace VantaClient
