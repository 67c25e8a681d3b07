#include <lame/lame.h>

#include <fstream>
#include <memory>
#include <stdexcept>

#include "Files.h"

namespace sound {

void writeMp3(const std::string& path, const Stereo& sound, double quality) {
    const std::unique_ptr<lame_global_flags, decltype(&lame_close)> lame(lame_init(), &lame_close);
    lame_set_num_channels(lame.get(), 2);
    lame_set_in_samplerate(lame.get(), static_cast<int>(SampleRate));
    lame_set_num_samples(lame.get(), sound.size());
    lame_set_mode(lame.get(), JOINT_STEREO);
    lame_set_VBR(lame.get(), vbr_default);
    lame_set_VBR_quality(lame.get(), static_cast<float>(quality));
    lame_set_quality(lame.get(), 3);
    lame_set_bWriteVbrTag(lame.get(), 1);  // holds the exact length: without it a loop gets a gap
    if (lame_init_params(lame.get()) < 0) throw std::runtime_error(path + ": encoder refuses its settings");

    std::vector<unsigned char> bytes(sound.size() * 5 / 4 + 16384);
    int size =
        lame_encode_buffer_ieee_float(lame.get(), sound.left.data(), sound.right.data(), static_cast<int>(sound.size()),
                                      bytes.data(), static_cast<int>(bytes.size()));
    if (size >= 0) {
        const int rest = lame_encode_flush(lame.get(), bytes.data() + size, static_cast<int>(bytes.size()) - size);
        size = rest < 0 ? rest : size + rest;
    }
    if (size < 0) throw std::runtime_error(path + ": encoder failed");
    std::vector<unsigned char> tag(4096);
    tag.resize(lame_get_lametag_frame(lame.get(), tag.data(), tag.size()));
    std::copy(tag.begin(), tag.end(), bytes.begin());  // replaces the empty frame that the encoder left for it
    std::ofstream file(path, std::ios::binary);
    if (!file.write(reinterpret_cast<const char*>(bytes.data()), size))
        throw std::runtime_error(path + ": can't be written");
}

}  // namespace sound
