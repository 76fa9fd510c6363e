// KCP from a client to a server on this machine through a bad network: 50 ms each way, up to 10 ms
// of disorder and the loss given in percent. Time is counted, not waited for. The alternative is to
// resend only after a timeout.
#include "engine/base/Numbers.h"
#include "engine/net/KcpServer.h"
#include "tests/net/BadNetwork.h"
#include "tests/net/UsualKcp.h"

#include <benchmark/benchmark.h>

namespace {

using namespace engine;

struct Link {
    Link(double loss, int fastResend)
        : network(server.Address(), {.loss = loss, .delay = 50, .disorder = 10}),
          client(2023, {.fastResend = fastResend},
                 [this](auto datagram) { (void)socket.Send(network.Address(), datagram); }) {}

    static UdpSocket Open() {
        return std::move(*UdpSocket::Open(*UdpAddress::Parse("127.0.0.1:0")));
    }
    void Step() {
        ++now;
        client.Update(now);
        network.Update(now);
        server.Update(now);
        UdpAddress from;
        while (auto datagram = socket.Receive(from))
            client.Input(*datagram);
    }

    std::uint32_t now = 0;
    KcpServer server{Open()};
    BadNetwork network;
    UdpSocket socket = Open();
    Kcp client;
};

// As fast as it goes.
void KcpGoodput(benchmark::State& state) {
    double bytes = 0, seconds = 0;
    for (auto _ : state) {
        Link link(double(state.range(0)) / 100, int(state.range(1)));
        link.server.received = [&](auto&, std::string_view message) { bytes += message.size(); };
        while (link.now < 20000) {
            while (link.client.Waiting() < 256)
                link.client.Send(std::string(1000, 'x'));
            link.Step();
        }
        seconds += 20;
    }
    state.counters["KB_a_second"] = bytes / 1000 / seconds;
}

// Of a small message every 20 ms, as players send them.
void KcpDelay(benchmark::State& state) {
    std::vector<std::uint32_t> delays;
    for (auto _ : state) {
        Link link(double(state.range(0)) / 100, int(state.range(1)));
        link.server.received = [&](auto&, std::string_view message) {
            delays.push_back(link.now - ToLong(message));
        };
        while (link.now < 60000) {
            if (link.now % 20 == 0)
                link.client.Send(ToText(link.now) + std::string(100, ' '));
            link.Step();
        }
    }
    std::ranges::sort(delays);
    state.counters["median_ms"] = delays[delays.size() / 2];
    state.counters["99%_ms"] = delays[delays.size() * 99 / 100];
}

void Cases(benchmark::internal::Benchmark* benchmark) {
    benchmark->ArgNames({"loss", "fast_resend"})->ArgsProduct({{0, 5, 20}, {1, 0}});
    benchmark->Unit(benchmark::kMillisecond);
}
BENCHMARK(KcpGoodput)->Apply(Cases);
BENCHMARK(KcpDelay)->Apply(Cases);

// Beside others: how much more gets through between two of ours than between two ends that work in
// rounds, and between two that also send when their window moves. Without sockets; `delay` each way.
template <class End, class... Kind>
double Goodput(const Faults& faults, Kind... kind) {
    BadLine there(faults, 1), back(faults, 2);
    std::uint32_t now = 0;
    End from(1, kind..., [&](std::string_view datagram) { there.Put(now, datagram); });
    End to(1, kind..., [&](std::string_view datagram) { back.Put(now, datagram); });
    double bytes = 0;
    for (; now < 20000; ++now) {
        while (from.Waiting() < 256)
            from.Send(std::string(1000, 'x'));
        while (auto datagram = back.Take(now))
            from.Input(*datagram);
        while (auto datagram = there.Take(now))
            to.Input(*datagram);
        while (auto message = to.Receive())
            bytes += double(message->size());
        from.Update(now);
        to.Update(now);
    }
    return bytes;
}

void KcpBesideOthers(benchmark::State& state) {
    Faults faults{
        .loss = double(state.range(0)) / 100, .delay = int(state.range(1)), .disorder = 10};
    double ours = 0, rounds = 0, eager = 0;
    for (auto _ : state) {
        ours += Goodput<Kcp>(faults, Kcp::Settings());
        rounds += Goodput<UsualKcp>(faults, false);
        eager += Goodput<UsualKcp>(faults, true);
    }
    state.counters["times_rounds"] = ours / rounds;
    state.counters["times_eager"] = ours / eager;
}
BENCHMARK(KcpBesideOthers)
    ->ArgNames({"loss", "delay"})
    ->ArgsProduct({{0, 5, 20}, {5, 50}})
    ->Unit(benchmark::kMillisecond);

} // namespace
