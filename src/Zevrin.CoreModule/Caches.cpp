#include "Zevrin.CoreModule/Caches.h"

namespace zevrin {
namespace {

using Bytes = std::vector<uint8_t>;

constexpr int kStreamPoolCapacity = 4;
constexpr size_t kInitialStreamSize = 256;

ObjectPool<std::string>& BuilderPool() {
    static auto* pool = new ObjectPool<std::string>([] { return std::make_unique<std::string>(); });
    return *pool;
}

std::unique_ptr<Bytes> MakeStream() {
    auto stream = std::make_unique<Bytes>();
    stream->reserve(kInitialStreamSize);
    return stream;
}

ObjectPool<Bytes>& StreamPool() {
    static auto* pool = new ObjectPool<Bytes>(
        MakeStream, {}, [](Bytes& stream) { stream.clear(); }, kStreamPoolCapacity);
    return *pool;
}

}  // namespace

StringBuilderCache::Builder StringBuilderCache::Acquire(size_t capacity) {
    Builder builder = BuilderPool().Get();
    builder->clear();
    builder->reserve(capacity);
    return builder;
}

std::string StringBuilderCache::GetAndRelease(Builder builder) {
    std::string text = *builder;
    Release(std::move(builder));
    return text;
}

bool StringBuilderCache::Release(Builder builder) {
    if (builder && builder->capacity() > MAX_BUILDER_SIZE) return false;
    BuilderPool().Put(std::move(builder));
    return true;
}

MemoryStreamCache::Stream MemoryStreamCache::Get() {
    return StreamPool().Get();
}

bool MemoryStreamCache::Release(Stream stream) {
    return StreamPool().Put(std::move(stream));
}

void MemoryStreamCache::Clear() {
    StreamPool().Clear();
}

}  // namespace zevrin
