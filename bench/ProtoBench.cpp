// A push with the positions of 50 avatars, read and written by our messages and by protobuf's.
#include "bench/ProtoBench.pb.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"

#include <benchmark/benchmark.h>

namespace {

// Each position is serialized by itself and stored as bytes under a user's id, so a reader has to
// parse twice: first the push, then the value of each entry. The number at the end keeps the 50
// ids distinct; equal ids would overwrite each other in the map.
std::string MakePush() {
    Protos::SyncPush push;
    for (int i = 0; i < 50; ++i) {
        Protos::SyncUserPosition position;
        position.X = float(i);
        position.Y = 1.5f;
        position.RY = 90;
        position.Ani = "run";
        position.TrafficID = "0";
        position.NormalFiveStateLayer = -1;
        push.UserState.Make().Values["1000000000000000" + std::to_string(i)] = position.Serialize();
    }
    return push.Serialize();
}

void ReadPushByOurs(benchmark::State& state) {
    std::string bytes = MakePush();
    for (auto _ : state) {
        auto push = Protos::SyncPush::Parse(bytes);
        // One field of each parsed position goes to DoNotOptimize, or the compiler could drop the
        // parsing as unused.
        for (const auto& [id, value] : push->UserState->Values)
            benchmark::DoNotOptimize(Protos::SyncUserPosition::Parse(value)->X);
    }
}
BENCHMARK(ReadPushByOurs);

void ReadPushByProtobuf(benchmark::State& state) {
    std::string bytes = MakePush();
    for (auto _ : state) {
        // A new message in each round, so that its creation counts here as it does with Parse in
        // ReadPushByOurs.
        official::SyncPush push;
        push.ParseFromString(bytes);
        for (const auto& [id, value] : push.userstate().values()) {
            official::SyncUserPosition position;
            position.ParseFromString(value);
            benchmark::DoNotOptimize(position.x());
        }
    }
}
BENCHMARK(ReadPushByProtobuf);

void WritePushByOurs(benchmark::State& state) {
    // Parsed once, outside the timing. The positions stay bytes in the map, so both writers are
    // measured on the outer message with its 50 entries and not on serializing the positions.
    auto push = Protos::SyncPush::Parse(MakePush());
    for (auto _ : state)
        benchmark::DoNotOptimize(push->Serialize());
}
BENCHMARK(WritePushByOurs);

void WritePushByProtobuf(benchmark::State& state) {
    official::SyncPush push;
    push.ParseFromString(MakePush());
    for (auto _ : state)
        benchmark::DoNotOptimize(push.SerializeAsString());
}
BENCHMARK(WritePushByProtobuf);

} // namespace
