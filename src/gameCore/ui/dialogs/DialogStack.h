#pragma once

#include <optional>
#include <utility>
#include <vector>

namespace tyrsk {

/// The requests of a dialog. A new request covers the older ones until it is answered.
template <class Request>
struct DialogStack {
    /// Returns false and changes nothing when `request` equals the one on screen.
    bool Push(Request request) {
        if (currentShowData == request) return false;
        if (currentShowData) stacks.push_back(std::move(*currentShowData));
        currentShowData = std::move(request);
        return true;
    }

    /// Removes and returns the request on screen, and makes the next one current.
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
