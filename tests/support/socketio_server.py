"""A socket.io server that prints what it hears and sends what it reads, a JSON array a line.

socketio_server.py PORT PING_SECONDS PATIENCE_SECONDS [CERTIFICATE KEY]

It prints its port first, and ["pong"] for each ping that was answered. To it: ["NAME", DATA] is sent to everybody,
["disconnect"] ends all connections.
"""
import asyncio
import json
import logging
import ssl
import sys

import socketio
from aiohttp import web



def tell(*words):
    print(json.dumps(words), flush=True)


# Of the protocol's own packets only its log tells.
class Pongs(logging.Handler):
    def emit(self, record):
        if "PONG" in record.getMessage():
            tell("pong")


log = logging.Logger("packets", logging.INFO)
log.addHandler(Pongs())
server = socketio.AsyncServer(async_mode="aiohttp", ping_interval=float(sys.argv[2]), ping_timeout=float(sys.argv[3]),
                              engineio_logger=log)
guests = set()


@server.event
async def connect(guest, environment):
    guests.add(guest)
    tell("connect")


@server.event
async def disconnect(guest):
    guests.discard(guest)
    tell("disconnect")


@server.on("*")
async def hear(name, guest, data):
    tell(name, data)


async def main():
    app = web.Application()
    server.attach(app)
    secrets = None
    if len(sys.argv) > 4:
        secrets = ssl.SSLContext(ssl.PROTOCOL_TLS_SERVER)
        secrets.load_cert_chain(sys.argv[4], sys.argv[5])
    runner = web.AppRunner(app)
    await runner.setup()
    await web.TCPSite(runner, "127.0.0.1", int(sys.argv[1]), ssl_context=secrets, reuse_address=True).start()
    tell(runner.addresses[0][1])
    while line := await asyncio.get_running_loop().run_in_executor(None, sys.stdin.readline):
        name, *data = json.loads(line)
        if name == "disconnect":
            for guest in list(guests):
                await server.disconnect(guest)
        else:
            await server.emit(name, *data)


asyncio.run(main())
