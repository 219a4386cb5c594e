#!/usr/bin/python3
"""Measures the finished sound files as a player decodes them, and draws their waveforms and spectra.

`measure.py FOLDER [names]` prints a table, in which "!" marks values that are out of range, and writes a picture of each sound to FOLDER.
"""
import sys
from multiprocessing import Pool
from pathlib import Path

import matplotlib
matplotlib.use("Agg")
import matplotlib.pyplot as plt
import numpy as np
from scipy.signal import spectrogram
from dsp import SR, blocks, loudness, momentary, peak
from files import decode, seam
from make import ALL, MOMENTS, MUSIC, PLACES, file_of
from moments import FADE


def above(x, hertz):
    power = np.sum(np.abs(np.fft.rfft(x)) ** 2, axis=0)
    f = np.fft.rfftfreq(x.shape[1], 1 / SR)
    return 10 * np.log10(power[f > hertz].sum() / power.sum() + 1e-12)


def picture(x, title, path):
    figure, (top, bottom) = plt.subplots(2, 1, figsize=(13, 6.2), height_ratios=[1, 3], sharex=True, constrained_layout=True)
    t = np.arange(x.shape[1]) / SR
    top.plot(t[::20], x[0, ::20], lw=0.4, color="#1E5F74")
    top.plot(t[::20], x[1, ::20], lw=0.4, color="#F2A044", alpha=0.5)
    top.set_title(title, fontsize=10)
    size = 4096 if x.shape[1] > 3 * SR else 1024
    f, times, power = spectrogram(x.mean(axis=0), SR, nperseg=size, noverlap=size * 3 // 4, mode="psd")
    bottom.pcolormesh(times, f[1:], 10 * np.log10(power[1:] + 1e-14), vmin=-115, vmax=-35, cmap="magma", shading="nearest", rasterized=True)
    bottom.set_yscale("log")
    bottom.set_ylim(40, 16000)
    bottom.set_yticks([50, 100, 200, 500, 1000, 2000, 5000, 10000], ["50", "100", "200", "500", "1k", "2k", "5k", "10k"])
    figure.savefig(path, dpi=70)
    plt.close(figure)


def measure(job):
    name, folder = job
    path = file_of(name)
    x = decode(path)
    top = peak(x)
    if name in MOMENTS:  # as the stage plays it, which fades it in
        x = x * np.minimum(np.arange(x.shape[1]) / SR / FADE, 1)
    p = 10 * np.log10(blocks(x, 3.0, 0.5) + 1e-12)
    spread, sides = np.percentile(p, 95) - np.percentile(p, 5), np.corrcoef(x)[0, 1]
    loops = name in MUSIC or name in PLACES or name == "interface/clock"
    join = seam(x) if loops else 100 * max(np.abs(x[:, 0]).max(), np.abs(x[:, -1]).max())
    marks = {"peak": top > -3, "dc": np.abs(x.mean(axis=1)).max() > 5e-4, "seam": join > 1.5, "shrill": above(x, 8000) > -35, "phase": sides < -0.1}
    line = (f"{name:24}{x.shape[1] / SR:7.2f}{path.stat().st_size / 1024:6.0f}{loudness(x):7.1f}{momentary(x):7.1f}{spread:7.1f}{top:7.1f}"
            f"{above(x, 2000):7.1f}{above(x, 4000):7.1f}{above(x, 8000):7.1f}{join:6.2f}{sides:7.2f}" + "".join(f" !{mark}" for mark, bad in marks.items() if bad))
    picture(x, line, folder / (name.replace("/", "-") + ".png"))
    return line


if __name__ == "__main__":
    folder = Path(sys.argv[1])
    folder.mkdir(parents=True, exist_ok=True)
    names = [name for name in ALL if not sys.argv[2:] or name.split("/")[1] in sys.argv[2:]]
    print(f"{'':24}{'s':>7}{'KB':>6}{'LUFS':>7}{'max':>7}{'range':>7}{'peak':>7}{'>2k':>7}{'>4k':>7}{'>8k':>7}{'seam':>6}{'sides':>7}")
    with Pool() as pool:
        for line in pool.imap(measure, [(name, folder) for name in names]):
            print(line, flush=True)
