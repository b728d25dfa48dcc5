"""Makes sound from nothing: waves are arrays of samples between -1 and 1, one row for each channel or a single one."""
import pathlib
import subprocess
import tempfile

import numpy as np

RATE = 44100
ASSETS = pathlib.Path(__file__).parent.parent.parent / "assets"


def time(seconds):
    return np.arange(round(seconds * RATE)) / RATE


def curve(seconds, *points):
    """Goes through (second, value) in straight lines, and holds the last."""
    at, value = zip(*points)
    return np.interp(time(seconds), at, value)


def decay(seconds, half_life, attack=.002):
    t = time(seconds)
    fall = .5 ** (np.maximum(0, t - attack) / half_life)
    return np.minimum(1, t / attack) * fall * np.minimum(1, (seconds - t) / .01)


def tone(pitch, shape=np.sin):
    """A wave whose pitch, in hertz, may change from sample to sample."""
    return shape(2 * np.pi * np.cumsum(pitch) / RATE)


def saw(phase):
    return 2 * (phase / (2 * np.pi) % 1) - 1


def triangle(phase):
    return 2 * np.abs(saw(phase)) - 1


def noise(seconds, seed=1):
    return np.random.default_rng(seed).uniform(-1, 1, round(seconds * RATE))


def struck(seconds, pitch, partials, half_life):
    """Something hit: each partial is (ratio, loudness); the high ones die first."""
    return sum(loud * np.sin(2 * np.pi * pitch * ratio * time(seconds)) * decay(seconds, half_life / ratio ** .6)
               for ratio, loud in partials)


WOOD = (1, 1), (2.76, .3), (5.4, .12)
BELL = (1, 1), (2, .5), (3.01, .35), (4.2, .25), (5.43, .15), (6.8, .1)
METAL = (1, 1), (1.52, .8), (2.41, .7), (3.37, .6), (4.63, .5), (6.1, .4), (8.3, .25)
GLASS = (1, 1), (2.32, .4), (4.25, .25), (6.63, .12)


def band(wave, low=0, high=20000, steep=2):
    """Keeps what lies between two pitches."""
    pitch = np.fft.rfftfreq(len(wave), 1 / RATE) + 1e-9
    keep = 1 / np.sqrt(1 + (low / pitch) ** (2 * steep)) / np.sqrt(1 + (pitch / high) ** (2 * steep))
    return np.fft.irfft(np.fft.rfft(wave) * keep, len(wave))


def swept(wave, pitch, width=1.0):
    """A band around a moving pitch; a smaller width whistles."""
    low = middle = 0.0
    result = np.empty_like(wave)
    for i, (sample, f) in enumerate(zip(wave, 2 * np.sin(np.pi * np.minimum(pitch, 9000) / RATE))):
        low += f * middle
        middle += f * (sample - low - width * middle)
        result[i] = middle
    return result


def mix(*layers):
    """Lays waves on each other; each is (wave, loudness) or (wave, loudness, second at which it starts)."""
    layers = [(wave * loud, round(start[0] * RATE) if start else 0) for wave, loud, *start in layers]
    result = np.zeros(max(len(wave) + at for wave, at in layers))
    for wave, at in layers:
        result[at:at + len(wave)] += wave
    return result


def driven(wave, amount):
    """Warmer and denser, as from a loudspeaker at its limit."""
    return np.tanh(wave * amount) / np.tanh(amount)


def room(wave, seconds=.5, loud=.2, bright=5000, seed=3):
    """Stereo, with the echo of a room."""
    wave = np.atleast_2d(wave)
    channels = []
    for i in range(2):
        dry = wave[i % len(wave)]
        echo = band(noise(seconds, seed + i) * .5 ** (time(seconds) / (seconds / 7)), 180, bright, 1)
        size = len(dry) + len(echo)
        wet = np.fft.irfft(np.fft.rfft(dry, size) * np.fft.rfft(echo / np.sqrt(np.sum(echo ** 2)), size), size)
        channels.append(np.pad(dry, (0, len(echo))) + wet * loud)
    return np.array(channels)


def averaged(values, width):
    """The mean of each `width` neighbours; so many fewer come back, less one."""
    total = np.cumsum(np.pad(values, (1, 0)))
    return (total[width:] - total[:-width]) / width


def limited(wave, ceiling=-2.2, reach=.004):
    """Turns down what would be louder than the ceiling (dB), shortly before it comes."""
    top, count = 10 ** (ceiling / 20), round(reach * RATE)
    need = np.minimum(1, top / np.maximum(np.abs(np.atleast_2d(wave)).max(0), 1e-9))
    lowest, width, wanted = np.pad(need, 2 * count, constant_values=1), 1, 2 * count + 1
    while width < wanted:  # the lowest of ever wider windows
        step = min(width, wanted - width)
        lowest, width = np.minimum(lowest[:-step], lowest[step:]), width + step
    return wave * averaged(lowest, wanted)  # and a soft way there


def loudness(wave):
    """Root mean square in dB, of what the ear hears best."""
    heard = np.array([band(channel, 90, 12000, 1) for channel in np.atleast_2d(wave)])
    return 10 * np.log10(np.mean(heard ** 2) + 1e-12)


def read(path):
    """The channels of a 16-bit or float .wav, through sox."""
    raw = subprocess.run(["sox", path, "-t", "f32", "-r", str(RATE), "-c", "2", "-"], capture_output=True, check=True)
    return np.frombuffer(raw.stdout, "<f4").reshape(-1, 2).T.astype(float)


def write(wave, name, quality=5):
    """Writes assets/NAME.ogg."""
    wave = np.atleast_2d(wave)
    path = ASSETS / f"{name}.ogg"
    path.parent.mkdir(parents=True, exist_ok=True)
    with tempfile.NamedTemporaryFile(suffix=".wav") as file:
        subprocess.run(["sox", "-t", "f32", "-r", str(RATE), "-c", str(len(wave)), "-", "-b", "16", "-D", file.name],
                       input=wave.T.astype("<f4").tobytes(), check=True)
        subprocess.run(["oggenc", "-Q", "--serial", "1", "-q", str(quality), "-o", path, file.name], check=True)
    print(f"{name}: {wave.shape[1] / RATE:.2f} s, {loudness(wave):.1f} dB, "
          f"peak {20 * np.log10(np.abs(wave).max() + 1e-9):.1f} dB")
