#pragma once

/// Decides which https servers the client trusts.
namespace engine::Certificates {

/// Lets a request of libcurl trust the same certificates as the operating system.
void TrustSystem(void* request);

}  // namespace engine::Certificates
