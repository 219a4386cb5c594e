#!/usr/bin/python3
"""Computes the sound files: `make.py` makes all of them, `make.py storm bell` only these.

Needs the Debian packages python3-numpy, python3-scipy, vorbis-tools and ffmpeg; measure.py also needs python3-matplotlib.
The random numbers of each sound depend only on its name, so making a sound again gives the same one.
"""
import os
import sys
import zlib
from multiprocessing import Pool
from pathlib import Path

os.environ.update(OMP_NUM_THREADS="1", OPENBLAS_NUM_THREADS="1")
import numpy as np
from dsp import SR, match, narrow, settle
from files import save, save_loop
from interface import INTERFACE
from moments import MOMENTS
from music import MUSIC
from places import PLACES

ROOT = Path(__file__).resolve().parent.parent.parent
ALL = {**MUSIC, **PLACES, **MOMENTS, **INTERFACE}


def file_of(name):
    folder, sound = name.split("/")
    return ROOT / ("app/resources/sounds" if folder == "interface" else f"demo/{folder}/sounds") / f"{sound}.ogg"


def make(name):
    function, level, *spectrum = ALL[name]
    rng, path = np.random.default_rng(zlib.crc32(name.encode())), file_of(name)
    if name in MOMENTS:
        save(path, function(rng, level))
    elif name in INTERFACE:
        x = settle(function(rng), level, -8, short=True)
        save(path, x)
    else:
        x = function(rng)
        x = settle(narrow(match(x, *spectrum)) if spectrum else x, level)
        seconds = x.shape[1] / SR
        # The file of a piece of music begins just before its first beat; that of a place may begin anywhere in the loop.
        save_loop(path, x, -np.linspace(0.06, 0.50, 96) if name in MUSIC else np.linspace(0, seconds, 16, endpoint=False))
    return name


if __name__ == "__main__":
    wanted = [name for name in ALL if not sys.argv[1:] or name.split("/")[1] in sys.argv[1:]]
    with Pool() as pool:
        for done in pool.imap_unordered(make, wanted, 1):
            print(done, flush=True)
