#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/system/Device.h"

namespace support {

/// Stands in for a phone's host activity.
class RecordingActivity : public engine::HostActivity {
public:
    /// Makes the current client an Android one with a new such activity. Comes before the SDK bridge is made.
    static std::shared_ptr<RecordingActivity> Install();

    engine::HostValue Call(std::string_view method, const std::vector<engine::HostValue>& arguments) override;

    /// How often the method has been called.
    int Count(std::string_view method) const;

    /// As `pay("gems", 600L)`: texts in quotes, and an L after a 64-bit number.
    std::vector<std::string> calls;
    /// By method; any other answers nothing.
    std::map<std::string, engine::HostValue, std::less<>> answers;
    /// The methods that throw.
    std::set<std::string, std::less<>> failing;
};

}  // namespace support
