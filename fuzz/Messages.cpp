#include <fuzzer/FuzzedDataProvider.h>

#include "Target.h"
#include "Victim.h"
#include "Zevrin.CoreModule/DataCore/TypeCodeTable.h"
#include "gameCore/data/Route.h"
#include "gameProtocal/tyrsk/CrossServer.h"

namespace fuzz {
namespace {

using namespace tyrsk;

constexpr int kMostMessages = 32;

/// Every class of the registry that the dispatcher has a route for.
std::vector<const TypeInfo*> RoutedTypes() {
    const TypeCodeTable& registry = TypeCodeTable::Current();
    std::vector<const TypeInfo*> types = registry.Types();
    // An order to change servers would make the client dial a made-up address.
    std::erase(types, &TypeOf<NET_S2C_connect_server>());
    std::erase_if(types, [&](const TypeInfo* type) { return !routes::Find(registry.TryGetCode(*type)); });
    return types;
}

Seeds Noise() {
    constexpr size_t kCount = 16, kLength = 200;
    Random random(1);
    Seeds seeds(kCount, Bytes(kLength));
    for (Bytes& seed : seeds) std::ranges::generate(seed, [&] { return static_cast<uint8_t>(random.Next()); });
    return seeds;
}

/// An input is a row of messages, each a class and the seed of its values, with a frame now and then.
FUZZ(messages, Noise) {
    static const std::vector<const TypeInfo*> types = RoutedTypes();
    Victim& victim = Victim::Current();
    FuzzedDataProvider data(input.data(), input.size());
    victim.OpenWindow(data.ConsumeIntegral<uint8_t>());
    for (int count = 0; count < kMostMessages && data.remaining_bytes() > 0; ++count) {
        const TypeInfo& type = *types[data.ConsumeIntegral<uint16_t>() % types.size()];
        const auto seed = data.ConsumeIntegral<uint32_t>();
        victim.Receive({type, victim.values.Make(type, seed).get()});
        if (seed % 32 == 0) victim.player.Step();
    }
    victim.player.Step();
}

}  // namespace
}  // namespace fuzz
