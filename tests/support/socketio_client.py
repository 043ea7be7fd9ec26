"""A socket.io client that prints what it hears and sends what it reads: ["NAME", DATA], a line each.

socketio_client.py ADDRESS
"""
import asyncio
import json
import sys

import socketio

client = socketio.AsyncClient(reconnection_delay=0.1, reconnection_delay_max=0.1)


def tell(*words):
    print(json.dumps(words), flush=True)


@client.event
async def connect():
    tell("connect")


@client.event
async def disconnect():
    tell("disconnect")


@client.on("*")
async def hear(name, data):
    tell(name, data)


async def main():
    await client.connect(sys.argv[1], transports=["websocket"])
    while line := await asyncio.get_running_loop().run_in_executor(None, sys.stdin.readline):
        await client.emit(*json.loads(line))
    await client.disconnect()


asyncio.run(main())
