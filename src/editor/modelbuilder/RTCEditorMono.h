// RTCEditorMono: the model builder.
#pragma once

#include "editor/modelbuilder/RTCElementSegment.h"

class RTCEditorMono {
public:
    static inline PerWorld<Shared<RTCElementSegment>> RtcElement; // what it opens; none: a new one
};
