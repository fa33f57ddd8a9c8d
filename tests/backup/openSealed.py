"""Prints the sermons of a sealed backup, from docs/formats.md alone: openSealed.py KEY_FILE PASSWORD BACKUP"""
import io, json, sys, unicodedata, zipfile
from base64 import b64decode
from argon2.low_level import Type, hash_secret_raw
from cryptography.hazmat.primitives.ciphers.aead import AESGCM

wrap = json.load(open(sys.argv[1]))
kdf, entry = wrap["kdf"], wrap["keys"][0]
password = unicodedata.normalize("NFC", sys.argv[2]).encode()
kek = hash_secret_raw(password, b64decode(kdf["salt"]), kdf["t"], kdf["m"], 1, 32, Type.ID)
bound = f"halvenmoor/keywrap/v1|argon2id|19|{kdf['m']}|{kdf['t']}|{kdf['p']}|{kdf['salt']}|{entry['checkNo']}|{entry['role']}"
key = AESGCM(kek).decrypt(b64decode(entry["iv"]), b64decode(entry["ct"]), bound.encode())
sealed = open(sys.argv[3], "rb").read()
archive = zipfile.ZipFile(io.BytesIO(AESGCM(key).decrypt(sealed[8:20], sealed[20:], sealed[:20])))
for sermon in json.loads(archive.read("sqlite.json"))["sermons"]["sermons"]:
    print(sermon["title"])
