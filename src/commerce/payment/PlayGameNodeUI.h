// PlayGameNodeUI: small games on web pages that bring coins after some time of play.
#pragma once

#include "commerce/payment/PaymentMoneyNodeUIBase.h"

namespace engine {
class Button;
class Label;
class ListRow;
class ListView;
class Picture;
class Progress;
} // namespace engine

class PlayGameData final : public Record {
    DESCRIBED(PlayGameData)

    Text name, icon, reward_jb, game_url, game_id;
    int game_time = 0, user_game_time = 0; // seconds that are needed, and played
    int task_status = 0;

    bool IsOpen() const { return task_status == 1; } // its coins can still be had
    bool IsDone() const { return user_game_time >= game_time; }
};

class PlayGameNodeUI final : public PaymentMoneyNodeUIBase {
    DESCRIBED(PlayGameNodeUI)

    void Open(const Json& data) override;
    void Load();
    void OpenMinPath(const Shared<PlayGameData>& game); // plays it
    void OnPaid(const Shared<PlayGameData>& game);      // its coins were taken

private:
    void OnGames(const Json& reply);
    void MINIGAMEOnPageFinished(const Any&);
    void CloseMINIGAME();
    void CountOnceMore(const std::string& gameId, int before, int played);
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);

    List<Shared<PlayGameData>> playGameDatasList;
    Ref<engine::ListView> Games;
    Ref<Node> Nothing;

    Shared<PlayGameData> thisPlayData; // the one that is played
    double startTime = 0;              // since its page was there
    bool isloadSure = false;           // it is
};

class PlayGameUIITem final : public Behaviour {
    DESCRIBED(PlayGameUIITem)

    void SetItemData(const Shared<PlayGameData>& game);
    void Tap(); // plays it, or takes its coins

private:
    Shared<PlayGameData> dataITem;
    Ref<engine::Picture> Icon;
    Ref<engine::Label> Name, Coins;
    Ref<engine::Progress> Done;
    Ref<engine::Button> Go;
};
