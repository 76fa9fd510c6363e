// MusicTag: a kind of music that the server has songs of.
#pragma once

namespace Mox_HL {

class MusicTag final : public Record {
    DESCRIBED(MusicTag)
    Text music_type_id, music_type_name;
};

} // namespace Mox_HL
