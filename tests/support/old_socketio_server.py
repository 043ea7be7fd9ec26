"""What a server of the older socket.io does: it lets everybody in unasked, and waits for pings. It prints its port
and then all that it hears.
"""
import asyncio
import json

from aiohttp import web


def tell(word):
    print(json.dumps([word]), flush=True)


async def talk(request):
    guest = web.WebSocketResponse()
    await guest.prepare(request)
    await guest.send_str('0{"sid":"a","upgrades":[],"pingInterval":25000,"pingTimeout":60000}')
    await guest.send_str("40")
    async for message in guest:
        tell(message.data)
        if message.data == "2":
            await guest.send_str("3")
    return guest


async def main():
    app = web.Application()
    app.router.add_get("/socket.io/", talk)
    runner = web.AppRunner(app)
    await runner.setup()
    await web.TCPSite(runner, "127.0.0.1", 0).start()
    tell(runner.addresses[0][1])
    await asyncio.Event().wait()


asyncio.run(main())
