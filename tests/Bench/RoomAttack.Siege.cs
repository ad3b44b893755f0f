using Korvanth.Rooms;
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Server;

namespace Korvanth.Tests;

/// <summary>Measures how a single attacker affects a server with many rooms.</summary>
/// <param name="Missed">Events that have not reached the other player of a room.</param>
/// <param name="Lost">Players who are no longer in their room.</param>
/// <param name="Cuts">How often the attacker was disconnected.</param>
/// <param name="CalmStep">Processor time for a step of the server without the attacker, in milliseconds.</param>
/// <param name="Step">The same with the attacker.</param>
/// <param name="RoomsLeft">The attacker's rooms that still exist some minutes after the attack.</param>
public sealed record SiegeOfRooms(int Missed, int Lost, int Cuts, double CalmStep, double Step, double LongestStep, int RoomsLeft);

public sealed partial class RoomAttack
{
    private const double StepSeconds = 0.02;
    private const int StepsOfAMood = 500;

    /// <summary>
    /// There are many rooms in which one player sends and another one receives. The attacker changes between the rooms and returns after
    /// every disconnection. They send invalid messages, too many valid ones or very large ones, or create rooms and leave them.
    /// </summary>
    public SiegeOfRooms AmongRooms(int rooms, TimeSpan duration)
    {
        var (samples, opening) = Samples(toServer: true);
        var listener = new LocalListener(_clock);
        var server = new RoomServer(new RoomServerOptions { AllowGuests = true, MaxClients = 10000 }, _clock);
        server.Listen(listener);
        var speakers = Enumerable.Range(0, rooms).Select(room => Enter(server, listener, NameOf(room), new Game())).ToArray();
        var hearers = new Game[rooms];
        for (var room = 0; room < rooms; room++)
            Enter(server, listener, NameOf(room), hearers[room] = new Game());

        var said = 0;
        double Step()
        {
            said++;
            foreach (var speaker in speakers)
            {
                speaker.RaiseEvent(1, said, true, null);
                speaker.Flush();
            }
            _clock.Advance(TimeSpan.FromSeconds(StepSeconds));
            var start = ProcessorTime.OfThisThread;
            server.Step();
            var taken = (ProcessorTime.OfThisThread - start).TotalMilliseconds;
            foreach (var client in speakers.Concat(hearers.Select(hearer => hearer.Client!)))
            {
                client.Service();
                client.Flush();
            }
            return taken;
        }

        // The first steps are slow for everybody.
        var calm = Enumerable.Range(0, StepsOfAMood).Select(_ => Step()).Skip(StepsOfAMood / 2).ToArray();
        var steps = new double[(int)(duration.TotalSeconds / StepSeconds)];
        var (cuts, link) = (-1, (ILink?)null);
        for (var step = 0; step < steps.Length; step++)
        {
            if (link is not { State: LinkState.Connected })
            {
                cuts++;
                link = listener.Dial("", 0, 10000);
                link.Send(opening[0], true);
                link.Send(Renamed(opening[1], NameOf(_dice.Next(rooms))), true);
            }
            Harass(link, step / StepsOfAMood % 5, samples, opening[1]);
            steps[step] = Step();
        }
        link?.Close(DisconnectCause.ServerLogic);
        Step();
        Step();
        var missed = hearers.Sum(hearer => said - hearer.Events);
        var lost = speakers.Concat(hearers.Select(hearer => hearer.Client!)).Count(client => !client.inRoom);
        for (var minute = 0; minute < 25; minute++)
        {
            for (var second = 0; second < 60; second++)
            {
                _clock.Advance(TimeSpan.FromSeconds(1));
                Step();
            }
        }
        var left = server.RoomCount - rooms;
        server.Close();
        return new(missed, lost, cuts, calm.Average(), steps.Average(), steps.Max(), left);
    }

    private static string NameOf(int room) => $"r{room:000}";

    private void Harass(ILink link, int mood, List<byte[]> samples, byte[] entering)
    {
        switch (mood)
        {
            case 0:
                for (var burst = _dice.Next(1, 12); burst > 0; burst--)
                    link.Send(Spoil(samples[_dice.Next(samples.Count)]), true);
                break;
            case 1:
                for (var burst = 0; burst < 100; burst++)
                    link.Send(samples[_dice.Next(samples.Count)], true);
                break;
            case 2:
                link.Send(Renamed(entering, $"x{_dice.Next(1000):000}"), true);
                link.Send([5, 1], true);
                break;
            case 3:
                var largest = new byte[512 << 10];
                _dice.NextBytes(largest.AsSpan(1));
                largest[0] = (byte)_dice.Next(8);
                link.Send(largest, true);
                break;
        }
        // In the last mode, the attacker sends nothing and never reads.
        while (mood != 4 && link.Receive(out _)) { }
    }
}
