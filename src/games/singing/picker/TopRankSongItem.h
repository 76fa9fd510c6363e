// TopRankSongItem: a song that the user could sing.
#pragma once

class SongDetailsStruct;
class SongPicker;
namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine

class TopRankSongItem final : public Behaviour {
    DESCRIBED(TopRankSongItem)

    void SetItemData(const Shared<SongDetailsStruct>& song, SongPicker& picker);

private:
    void ShowSinger(const std::string& length);
    void Pick();

    // Serves the tap, and also tells whether a length that comes late still belongs to this row.
    Shared<SongDetailsStruct> song_;
    // Set together with song_, and needed by Pick.
    Ref<SongPicker> picker_;
    Ref<engine::Label> SingName, SingerUser;
    Ref<engine::Picture> Icon;
    Ref<engine::Button> AddSing;
};
