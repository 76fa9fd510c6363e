// UpLoad_Info: where the server keeps what was uploaded.
#pragma once

struct UpLoad_Info final : Record {
    DESCRIBED(UpLoad_Info)
    Text image, video, mapping, album_id;
};
