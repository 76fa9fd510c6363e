// VideoSet: one entry of a ranking, large: a film plays, and one can walk into a room.
#pragma once

class FilmScreen;
class RankItem;
class RankView;

class VideoSet final : public Behaviour {
    DESCRIBED(VideoSet)

    void Show(const Shared<RankView>& entry);
    void Close();
    void EnterRoom();

private:
    std::string roomId;
    Ref<FilmScreen> Screen;
    Ref<RankItem> Who;
    Ref<Node> enterScene;
};
