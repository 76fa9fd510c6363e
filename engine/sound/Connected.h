// Whether a loudspeaker or a microphone is still there: it may be unplugged while it is used.
#pragma once

#include <AL/alc.h>
#include <AL/alext.h>

namespace engine {

inline bool IsConnected(ALCdevice* device) {
    ALCint isConnected = ALC_TRUE;
    if (alcIsExtensionPresent(device, "ALC_EXT_disconnect"))
        alcGetIntegerv(device, ALC_CONNECTED, 1, &isConnected);
    return isConnected;
}

} // namespace engine
