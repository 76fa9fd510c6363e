/*
 * Registers the platform wrapper as a singleton; the methods defined here ignore their arguments
 * and go straight to NotYetBuilt.
 */
#include "account/PalluPlatformSDK.h"

DESCRIBE(PalluPlatformSDK, Singleton<PalluPlatformSDK>)

void PalluPlatformSDK::SDKInit(const Callback<>&, const Callback<>&, bool) { NotYetBuilt(); }
void PalluPlatformSDK::TaEvent(const std::string&, const std::string&) { NotYetBuilt(); }
void PalluPlatformSDK::TaEvent_View(const std::string&, bool, float) { NotYetBuilt(); }
void PalluPlatformSDK::enableFloatBall(bool) { NotYetBuilt(); }
