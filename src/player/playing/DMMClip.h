// DMMClip: what people do in hide-and-seek, men and women.
#pragma once

namespace Mox_HL {

ENUM(DMMClip, mox_attach_m, mox_attach_w, mox_deadlock_m, mox_deadlock_w, mox_idletorun_m,
     mox_idletorun_w, mox_idletowalk_m, mox_idletowalk_w, mox_jump_m, mox_jump_w, mox_putdown_m,
     mox_putdown_w, mox_runtoidle_m, mox_runtoidle_w, mox_runtowalk_m, mox_runtowalk_w,
     mox_standup_m, mox_standup_w, mox_stickidle_m, mox_stickidle_w, mox_stickrun_m, mox_stickrun_w,
     mox_stickwalk_m, mox_stickwalk_w, mox_walktoidle_m, mox_walktoidle_w, mox_walktorun_m,
     mox_walktorun_w)

} // namespace Mox_HL
