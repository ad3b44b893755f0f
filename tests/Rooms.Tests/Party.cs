/*
 * Sets up the room that the tests share. The constructor builds a RoomTestBed for the chosen Net,
 * signs in the guests one after another and waits until they are all in the room. Time passes only
 * through the bed, so a test must call Settle, Advance or Until before it can see the effect of a
 * message at other guests.
 */
using Korvanth.Rooms;
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Server;

namespace Rooms.Tests;

/// <summary>The quality of the players' connections.</summary>
public enum Net
{
    Clean,

    /// <summary>80 ms in each direction, 5 % lost, some late, some twice.</summary>
    Poor,
    Udp,
}

/// <summary>Some players in one room.</summary>
internal sealed class Party : IDisposable
{
    public const string RoomName = "party";

    private readonly Net _net;

    public RoomTestBed Bed { get; }
    public List<Guest> Guests { get; } = [];

    public Party(Net net, int guests, RoomOptions? options = null, RoomServerOptions? server = null)
    {
        _net = net;
        var conditions = new LinkConditions
        {
            DelayMs = 80,
            JitterMs = 20,
            Loss = 0.05,
            Reorder = 0.05,
            Duplicate = 0.02,
            Seed = 7,
        };
        // Only Poor gets conditions. The fixed seed belongs to them, and Udp runs without them
        // over real sockets.
        Bed = new RoomTestBed(net == Net.Poor ? conditions : null, server, overUdp: net == Net.Udp);
        // The guests enter in turn, so party[0] is player 1 and the first master client, and
        // party[i] is player i + 1.
        for (var i = 0; i < guests; i++)
            Guests.Add(Join($"P{i + 1}", options ?? new RoomOptions { PlayerTtl = 60000, MaxPlayers = 10 }));
        Settle();
        // Removes the notices of the joining, so that tests can compare the full list of codes
        // that they cause.
        foreach (var guest in Guests)
            guest.Notices.Clear();
    }

    public Guest this[int index] => Guests[index];

    /// <summary>Adds a client and signs it in.</summary>
    public Guest SignIn(string name)
    {
        var guest = new Guest(Bed, name);
        Assert.True(Bed.Connect(guest.Client));
        Bed.Until(() => guest.Client.connectedAndReady, $"{name} has signed in");
        return guest;
    }

    public Guest Join(string name, RoomOptions? options = null)
    {
        var guest = SignIn(name);
        Enter(guest, options);
        return guest;
    }

    public void Enter(Guest guest, RoomOptions? options = null)
    {
        Assert.True(guest.Client.JoinOrCreateRoom(RoomName, options, null, null));
        Bed.Until(() => guest.Saw(PhotonNetworkingMessage.OnJoinedRoom), $"{guest.Client.playerName} is in the room");
    }

    /// <summary>Waits until all messages have arrived.</summary>
    public void Settle() =>
        Bed.Advance(
            _net switch
            {
                Net.Clean => 60,
                Net.Poor => 400,
                _ => 120,
            }
        );

    public void AllAgree()
    {
        // The first guest is the measure for the others, so call Settle before this.
        var expected = Guests[0].State();
        foreach (var guest in Guests)
            Assert.Equal(expected, guest.State());
    }

    public void Dispose() => Bed.Dispose();
}
