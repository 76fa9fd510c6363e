// BuffMain: what gives the user's avatar more speed or strength for a while. Anybody may add to it:
//
//   auto buff = Create<MoxBuff::bufferdata>();
//   buff->id = 1002;
//   buff->duration = 3;
//   buff->mattr->attrtype = gameattrtype::movespeed;
//   buff->mattr->addvalue = 2;
//   Watcher::Dispatch(MoxEventType::AddComponentBuff, buff);
//
// Not in use yet: GainBuffer, Attributes.
#pragma once

class Player;

ENUM(gameattrtype, atk = 1000, health, movespeed, wudi, defense, modelscale, hide, camouflage,
     throughwall, acceleration)

// What one buff adds to one attribute.
class gameattr final : public Record {
public:
    gameattrtype attrtype = gameattrtype::atk;
    float attrvalue = 0, attrprevalue = 0, addvalue = 0;
    float accelerationvalue = 0; // attrvalue grows by it, faster and faster
    float accelerationtime = 0;  // for so many seconds; then it falls to 0, and that is the end
    float limitvalue = 0;        // it grows no further

    float countvalue() const { return attrvalue * attrprevalue + addvalue; }
};

namespace MoxBuff {

class bufferdata final : public Record {
public:
    int id = 0; // one runs for each; the same again begins its time anew
    Shared<gameattr> mattr = Create<gameattr>();
    float duration = 1; // seconds; 0: until it is removed
};

// The sums of all that runs, of which the avatar hears after each change.
class GameAttr {
public:
    void AddAttr(const Shared<gameattr>& attr);
    void ReduceAttr(const Shared<gameattr>& attr);
    void UpdataAttr(Player& player);
    float Sum(gameattrtype type) const;

private:
    List<Shared<gameattr>> attrs;
};

class BuffMain final : public Record {
public:
    explicit BuffMain(const Ref<Player>& player) : mtoy(player) {}

    void AddBuffer(const Shared<bufferdata>& data);
    void RemoveBuffer(int id);
    bool GainBuffer(int id) const { return mbufferdic.contains(id); }
    void Clear();
    void Loop(); // in each frame
    const GameAttr& Attributes() const { return mattr; }

private:
    struct Buff {
        Shared<bufferdata> data;
        float duration = 0; // left
        float bufftime = 0, falling = 0;
    };
    static bool Step(Buff& buff, float time); // false: it is over

    Ref<Player> mtoy;
    GameAttr mattr;
    Map<int, Buff> mbufferdic;
    float untold_ = 0; // seconds since the last step
};

} // namespace MoxBuff
