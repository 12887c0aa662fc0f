#pragma once

namespace sandbox {
class Role;
}

namespace support {

/// Returns how many creatures the leader's family has killed.
int KillsOf(sandbox::Role& leader);

}  // namespace support
