// SeenWalk: how others see somebody who walks some metres ahead, and on round a corner, over a link that takes 100 ms each
// way and loses one datagram in twenty.
#pragma once

#include "engine/base/Numbers.h"
#include "engine/net/Kcp.h"
#include "engine/scene/Frame.h"
#include "player/others/Ai.h"
#include "proto/clients.pb.h"
#include "tests/net/BadNetwork.h"

#include <algorithm>
#include <cmath>

struct SeenWalk {
    static constexpr float Speed = 2, Corner = 8.1f;
    static constexpr int Places = 80; // ten a second

    float late = 0;  // seconds, on average
    float jerk = 0;  // the largest change of speed from one frame to the next
    float aside = 0; // metres from the way

    static Vector3 PlaceAt(int number) {
        const float way = Speed * float(number) / 10;
        return way < Corner ? Vector3{way, 0, 0} : Vector3{Corner, 0, way - Corner};
    }

    // The avatar stands at the origin.
    SeenWalk(Ai& ai, double frame, unsigned seed) {
        constexpr Faults faults{.loss = 0.05, .delay = 100, .disorder = 10};
        std::uint32_t now = 0;
        BadLine there(faults, seed), back(faults, seed + 1000);
        engine::Kcp walker(1, {}, [&](std::string_view datagram) { there.Put(now, datagram); });
        engine::Kcp watcher(1, {}, [&](std::string_view datagram) { back.Put(now, datagram); });
        float last = 0;
        int looks = 0;
        for (double time = 0; time < Places / 10.; time += frame) {
            for (; now <= time * 1000; ++now) {
                if (now % 100 == 0)
                    walker.Send(ToText(now / 100));
                while (auto datagram = there.Take(now))
                    watcher.Input(*datagram);
                while (auto datagram = back.Take(now))
                    walker.Input(*datagram);
                walker.Update(now);
                watcher.Update(now);
            }
            while (auto message = watcher.Receive()) {
                Protos::SyncUserPosition record;
                const Vector3 place = PlaceAt(engine::ToInt(*message));
                record.X = place.x;
                record.Z = place.z;
                record.Ani = "walk";
                ai.AddSyncState(record);
            }
            const Vector3 before = ai.ThisNode().Position();
            engine::RunFrame(frame);
            const Vector3 place = ai.ThisNode().Position();
            const float speed = (place - before).Length() / float(frame);
            // Places are that far apart.
            const bool cutsCorner = std::abs(place.x + place.z - Corner) < 0.3f;
            if (place.x > 0.3f && !cutsCorner)
                jerk = std::max(jerk, std::abs(speed - last));
            last = speed;
            aside = std::max(aside, std::min(std::abs(place.z), std::abs(place.x - Corner)));
            if (time > 2 && ++looks)
                late += float(time) - (place.x + place.z) / Speed;
        }
        late /= float(looks);
    }
};
