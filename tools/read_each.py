#!/usr/bin/env python3
"""Fails if a source file needs a header that it does not include. `./check` cannot see that: it compiles several files
together, and one may include the header for another. Reads the files that are named, and without names all sources."""
import concurrent.futures
import json
import os
import pathlib
import shlex
import subprocess
import sys

root = pathlib.Path(__file__).resolve().parent.parent
folder = root / "build-each"
# The folder is made anew each time: it may have been moved with the project, or the system's headers may have changed.
subprocess.run(["cmake", "--fresh", "-S", root, "-B", folder, "-G", "Ninja"], check=True, stdout=subprocess.DEVNULL)
subprocess.run(["ninja", "-C", folder, "CMakeFiles/engine.dir/cmake_pch.hxx.pch"], check=True, stdout=subprocess.DEVNULL)

commands = {entry["file"]: entry["command"] for entry in reversed(json.loads((folder / "compile_commands.json").read_text()))
            if "/cmake_pch." not in entry["file"] and "-fsanitize" not in entry["command"]}


def read(file: str) -> str:
    # A header is read as its neighbours are, by a source that includes nothing else.
    source = file if file in commands else max(commands, key=lambda other: len(os.path.commonpath([other, file])))
    words = shlex.split(commands[source])
    del words[words.index("-o"):words.index("-o") + 2]
    if file != source:
        words[words.index(source):] = ["-x", "c++", "-"]
    reader = subprocess.run([*words, "-fsyntax-only"], cwd=folder, input=f'#include "{file}"\n', capture_output=True, text=True)
    return reader.stderr if reader.returncode else ""


files = [str(pathlib.Path(name).resolve()) for name in sys.argv[1:]] or list(commands)
with concurrent.futures.ThreadPoolExecutor(os.cpu_count()) as readers:
    faults = "".join(readers.map(read, files))
print(faults or f"Each of the {len(files)} files includes what it needs.")
sys.exit(bool(faults))
