#!/usr/bin/python3
"""Makes the sounds: `make.py` for all, `make.py storm bell` for some.

Needs Debian's python3-numpy, python3-scipy, vorbis-tools and ffmpeg; measure.py python3-matplotlib too.
Each sound has its own random source, drawn from its name, so making one again gives the same sound.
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

HOUSE = Path(__file__).resolve().parent.parent.parent
ALL = {**MUSIC, **PLACES, **MOMENTS, **INTERFACE}


def file_of(name):
    folder, sound = name.split("/")
    return HOUSE / ("app/resources/sounds" if folder == "interface" else f"demo/{folder}/sounds") / f"{sound}.ogg"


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
        # Music opens just before its first beat, a place anywhere.
        save_loop(path, x, -np.linspace(0.06, 0.50, 96) if name in MUSIC else np.linspace(0, seconds, 16, endpoint=False))
    return name


if __name__ == "__main__":
    wanted = [name for name in ALL if not sys.argv[1:] or name.split("/")[1] in sys.argv[1:]]
    with Pool() as pool:
        for done in pool.imap_unordered(make, wanted, 1):
            print(done, flush=True)
