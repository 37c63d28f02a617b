/*
 * Decodes Ogg Vorbis out of a string in memory with libvorbisfile and gives it out as 16-bit
 * stereo frames. openOgg() hands a stream out only once open() has set its rate, length and loop
 * and has moved to the start. Two places are kept: the callbacks move one through the bytes,
 * read() the other through the frames. Skipping moves only the second, and the decoder catches up
 * at the next real read.
 */
#include "engine/sound/sound_stream.h"
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace engine {
namespace {
class OggStream : public SoundStream {
public:
    explicit OggStream(std::shared_ptr<const std::string> file) : file_(std::move(file)) {}
    ~OggStream() override {
        if (isOpen_) ov_clear(&ogg_);
    }
    bool open(double startSeconds, bool isRepeated) {
        // The object itself is the callbacks' data, so it must stay where it is. There is no close
        // callback, as the bytes belong to file_.
        isOpen_ = ov_open_callbacks(this, &ogg_, nullptr, 0, {readBytes, seekBytes, nullptr, tellBytes}) == 0;
        if (!isOpen_) return false;
        rate_ = int32_t(ov_info(&ogg_, -1)->rate);
        length_ = ov_pcm_total(&ogg_, -1);
        if (rate_ <= 0 || length_ < 0) return false;
        auto start = tag("LOOPSTART"), length = tag("LOOPLENGTH");
        // Written as a subtraction since start + length could overflow: strtoll makes
        // 99999999999999999999 the largest int64_t.
        if (start >= 0 && start < length_ && length > 0 && length <= length_ - start) {
            loopStart_ = start;
            loopEnd_ = start + length;
        } else if (isRepeated) {
            loopEnd_ = length_;
        }
        // A start beyond the end becomes the end: at 44100 frames a second 0.4 s is frame 17640,
        // but 9 s into a sound of 1 s is frame 44100.
        auto first = int64_t(std::clamp(startSeconds * rate_, 0.0, double(length_)));
        return first == 0 || moveTo(first);
    }
    int32_t rate() const override { return rate_; }
    double length() const override { return double(length_) / rate_; }
    double time() const override { return double(place_) / rate_; }

    size_t read(int16_t* frames, size_t count) override {
        // The jump waits for the next read, and a read stops at the loop's end, so fewer frames
        // than asked for don't mean the end; only 0 does.
        if (loopEnd_ && place_ >= loopEnd_ && !moveTo(loopStart_)) return 0;
        count = size_t(std::min<int64_t>(int64_t(count), (loopEnd_ ? loopEnd_ : length_) - place_));
        if (!frames) {
            place_ += int64_t(count);
            isSkipped_ = true;
            return count;
        }
        // The decoder still stands where it last decoded.
        if (isSkipped_ && !moveTo(place_)) return 0;
        size_t done = 0;
        while (done < count) {
            float** samples = nullptr;
            int section = 0;
            auto got = ov_read_float(&ogg_, &samples, int(count - done), &section);
            if (got == OV_HOLE) continue; // damaged: goes on behind it
            if (got <= 0) break;
            // One channel is heard on both sides; of more than two only the first two are.
            auto right = samples[ov_info(&ogg_, section)->channels > 1 ? 1 : 0];
            for (long i = 0; i < got; ++i) {
                *frames++ = sample(samples[0][i]);
                *frames++ = sample(right[i]);
            }
            done += size_t(got);
        }
        place_ += int64_t(done);
        return done;
    }

private:
    static int16_t sample(float value) { return int16_t(std::lround(std::clamp(value, -1.0f, 1.0f) * 32767)); }
    int64_t tag(const char* name) {
        auto text = vorbis_comment_query(ov_comment(&ogg_, -1), name, 0);
        return text ? std::strtoll(text, nullptr, 10) : 0;
    }
    bool moveTo(int64_t place) {
        isSkipped_ = false;
        if (ov_pcm_seek(&ogg_, place)) return false;
        place_ = place;
        return true;
    }

    static size_t readBytes(void* to, size_t size, size_t count, void* self) {
        auto& stream = *static_cast<OggStream*>(self);
        // at_ never passes the size, so the difference can't wrap round.
        auto bytes = std::min(size * count, stream.file_->size() - stream.at_);
        std::memcpy(to, stream.file_->data() + stream.at_, bytes);
        stream.at_ += bytes;
        return size ? bytes / size : 0;
    }
    static int seekBytes(void* self, ogg_int64_t offset, int from) {
        auto& stream = *static_cast<OggStream*>(self);
        auto size = int64_t(stream.file_->size());
        auto place = offset + (from == SEEK_SET ? 0 : from == SEEK_CUR ? int64_t(stream.at_) : size);
        if (place < 0 || place > size) return -1;
        stream.at_ = size_t(place);
        return 0;
    }
    static long tellBytes(void* self) { return long(static_cast<OggStream*>(self)->at_); }

    std::shared_ptr<const std::string> file_;
    size_t at_ = 0; // in the file
    OggVorbis_File ogg_{};
    bool isOpen_ = false, isSkipped_ = false;
    int32_t rate_ = 0;
    int64_t place_ = 0, length_ = 0, loopStart_ = 0, loopEnd_ = 0; // frames; no end: it doesn't go round
};
}

std::unique_ptr<SoundStream> openOgg(std::shared_ptr<const std::string> file, double startSeconds, bool isRepeated) {
    if (!file) return nullptr;
    auto stream = std::make_unique<OggStream>(std::move(file));
    return stream->open(startSeconds, isRepeated) ? std::move(stream) : nullptr;
}
}
