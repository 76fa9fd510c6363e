// VipUnitConstant: what VIP time gives, and the icons of a user's online level.
//
//   for (const auto& power : VipUnitConstant::PowersOf(row->vip_power)) ...
//
// Not in use yet: GetVIPBubble.
#pragma once

struct CFG_vantor_VIP_Prerogative;
namespace engine {
class Picture;
class Texture;
} // namespace engine

ENUM(VIPConfigTableConventionType, Default, VoiceChat, ExclusiveBadge, Spin, VoiceMatch,
     CoinsEarning, ExlcusiveScene, LiveRoomExposure, ExtraLiveSlot, JoinFullRoom, OnlineLevel,
     ColorfulNickName, ChatBubble, FreeBroadcasting, LimitClothing, ExclusiveFrame, ANTI_Harassment,
     PostExposure, ArrivalBroadcasting, Anti_Kick, ColorfulBarrage)

namespace VipUnitConstant {
using Power = Shared<CFG_vantor_VIP_Prerogative>;

List<Power> PowersOf(const std::string& ids); // "1,2,3"; unknown ones are left out
VIPConfigTableConventionType KindOf(const std::string& type);

// Four icons of a tier make one of the next; the highest come first: 21 is {3, 2, 1}.
std::vector<int> LevelFunc(int grade);
std::vector<std::string> GetLevelIcons(int grade); // their pictures

std::string BadgeOf(const std::string& vipLevel); // its picture; "" for none

// One of the two pictures of the highest chat bubble, once it is there.
void GetVIPBubble(int index, const Callback<Ref<engine::Texture>>& done);
// The frame around a head then moves as the names do.
void VIPHEADICONAddShader(const Ref<engine::Picture>& frame);
} // namespace VipUnitConstant
