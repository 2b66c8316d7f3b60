#!/usr/bin/env bash
# Records the clips of the payment broadcast and the notice sounds. Needs espeak-ng, sox and ffmpeg.
set -euo pipefail
cd "$(dirname "$0")/../public"
mkdir -p static/video imgs/voice
work=$(mktemp -d)
trap 'rm -r "$work"' EXIT

save() { ffmpeg -loglevel error -y -i "$work/sound.wav" -ac 1 -ar 22050 -b:a 32k -map_metadata -1 "$1"; }

# The clips follow one another without a gap, so each is cut close, with soft ends and one loudness.
speak() {
  espeak-ng -v cmn-latn-pinyin+Annie -s "${3:-130}" -p 55 -w "$work/voice.wav" "$2" 2>/dev/null
  sox "$work/voice.wav" "$work/sound.wav" \
    highpass 90 treble -4 5000 compand 0.005,0.1 -60,-60,-25,-14,0,-6 gain -n -2 \
    silence 1 0.005 1% fade q 0.008 reverse silence 1 0.005 1% fade q 0.03 reverse pad 0.03 0.05
  save "static/video/$1.mp3"
}

speak 1 'shou1dao4 fu4kuan3,' 150
digits=(ling2 yi1 er4 san1 si4 wu3 liu4 qi1 ba1 jiu3)
for digit in "${!digits[@]}"; do speak "tts_$digit" "${digits[$digit]}"; done
speak tts_ten shi2
speak tts_hundred bai3
speak tts_thousand qian1
speak tts_ten_thousand wan4
speak tts_ten_million yi4
speak tts_dot dian3

speak VT 'xiao1fei4 ji1fen1' 150
speak VQC 'sheng1tai4 ji1fen1' 150
speak SIGN_SCORE 'qian1dao4 ji1fen1' 150
speak JOIN 'jia1meng2 ji1fen1' 150
speak ACT 'huo2dong4 ji1fen1' 150
speak JIN 'jin1 ji1fen1' 150

# Soft bells, one after another: the pitch of each in hertz.
ring() {
  local name=$1 sum=0 at=0 note
  shift
  for note in "$@"; do
    sum+="+gte(t,$at)*exp(-9*(t-$at))*(sin(2*PI*$note*(t-$at))+0.25*sin(4*PI*$note*(t-$at))*exp(-12*(t-$at)))"
    at=$(awk "BEGIN { print $at + 0.13 }")
  done
  ffmpeg -loglevel error -y -f lavfi -i "aevalsrc='0.45*($sum)':s=22050:d=0.9" -af 'afade=in:d=0.004,afade=out:st=0.7:d=0.2' "$work/sound.wav"
  save "imgs/voice/$name.mp3"
}

ring chat 784 1175
ring circle 988 784
ring order 659 784 1047
ring collection 1047 1319 1568
