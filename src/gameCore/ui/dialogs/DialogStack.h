#pragma once

#include <optional>
#include <utility>
#include <vector>

namespace tyrsk {

/// The requests of a dialog in which a newer one covers the older ones until it is answered.
template <class Request>
struct DialogStack {
    /// False, with no change, for a repeat of the request on screen.
    bool Push(Request request) {
        if (currentShowData == request) return false;
        if (currentShowData) stacks.push_back(std::move(*currentShowData));
        currentShowData = std::move(request);
        return true;
    }

    /// Takes off the request on screen and uncovers the next.
    std::optional<Request> Pop() {
        std::optional<Request> shown = std::exchange(currentShowData, std::nullopt);
        if (!stacks.empty()) {
            currentShowData = std::move(stacks.back());
            stacks.pop_back();
        }
        return shown;
    }

    std::vector<Request> stacks;
    std::optional<Request> currentShowData;
};

}  // namespace tyrsk
