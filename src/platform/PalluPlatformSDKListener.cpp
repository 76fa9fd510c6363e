/*
 * Describes the listener by its base alone, listing no fields or methods.
 */
#include "platform/PalluPlatformSDKListener.h"

namespace PalluSDK {

DESCRIBE(PalluPlatformSDKListener, tolvasdk::TolvaSdkListener)

} // namespace PalluSDK
