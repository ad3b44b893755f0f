using System.Net.Sockets;
using System.Reflection;
using Google.Protobuf;
using Korvanth.RpcSupport;
using Korvanth.RpcSupport.Protobuf;
using Korvanth.Zenk.Server.Tests;
using Exception = System.Exception;

namespace Benchmarks;

/// <summary>
/// An attacker who makes all calls with any values, requests the most expensive answers without waiting, sends invalid data, or never
/// reads. They return after every disconnection.
/// </summary>
internal sealed class HostileAccount(int port, Encryption cipher)
{
    private static readonly TimeSpan _moodLasts = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan _pause = TimeSpan.FromSeconds(0.2);

    private static readonly MethodInfo[] _calls =
    [
        .. typeof(Korvanth.Zenk.Api.IClanRemoteService)
            .Assembly.GetTypes()
            .Where(type => type.GetCustomAttribute<RpcServiceAttribute>() != null)
            .SelectMany(service => service.GetMethods())
            .Where(method => method.GetCustomAttribute<RpcAttribute>() != null),
    ];

    private readonly Random _dice = new(1);
    private readonly OddValues _values = new(1, "player1", "player2");

    public int Cuts { get; private set; }

    public Task Harass(CancellationToken end) =>
        Task.Run(async () =>
        {
            for (var mood = 0; !end.IsCancellationRequested; mood++)
                try
                {
                    using var line = new BackendBenchmark.Player(port, "hostile");
                    line.SignIn(cipher);
                    await Harass(line, mood % 4, end);
                }
                catch (Exception failure)
                    when (failure is IOException or SocketException or TimeoutException or InvalidOperationException or AggregateException)
                {
                    Cuts++;
                    // The backend lets nobody return at once who has just caused much news for others.
                    await Task.Delay(_pause, CancellationToken.None);
                }
        });

    private async Task Harass(BackendBenchmark.Player line, int mood, CancellationToken end)
    {
        const int slowReader = 3;
        var ignoring = mood == slowReader ? Task.CompletedTask : line.Ignore();
        for (var until = DateTime.UtcNow + _moodLasts; DateTime.UtcNow < until && !end.IsCancellationRequested && line.IsConnected; )
            // If the other side stops reading, nothing can be sent.
            await (mood == 2 ? line.Send(Noise()) : line.Write(mood == 0 ? AnyCall() : DearCall())).WaitAsync(
                _moodLasts,
                CancellationToken.None
            );
        line.Dispose();
        await ignoring;
    }

    private RpcRequest AnyCall()
    {
        var method = _calls[_dice.Next(_calls.Length)];
        var encoders = ProtoReflectionUtils.GetParamToBytesMethods(method);
        var mark = method.GetCustomAttribute<RpcAttribute>()!;
        var values = method
            .GetParameters()
            .Select((parameter, i) => (parameter.ParameterType, Encoder: encoders[i]))
            .Where(parameter => parameter.ParameterType != typeof(CancellationToken))
            .Select(parameter => parameter.Encoder.ToBytes(_values.Make(parameter.ParameterType)));
        return new RpcRequest
        {
            Id = "any",
            ServiceName = method.DeclaringType!.GetCustomAttribute<RpcServiceAttribute>()!.Name,
            MethodName = mark.Name,
            Params = { values.Select(value => mark.Encryption ? cipher.Encrypt(value) : value) },
        };
    }

    private RpcRequest DearCall() =>
        _dice.Next(2) == 0
            ? new RpcRequest
            {
                Id = "dear",
                ServiceName = "InventoryRemoteService",
                MethodName = "getInventoryItemDefinitions",
            }
            : new RpcRequest
            {
                Id = "dear",
                ServiceName = "FriendsRemoteService",
                MethodName = "searchPlayers",
                Params =
                {
                    new BinaryValue { One = new Korvanth.RpcSupport.Protobuf.String { Value = "a" }.ToByteString() },
                    new BinaryValue { One = new Integer().ToByteString() },
                    new BinaryValue { One = new Integer { Value = 1000 }.ToByteString() },
                },
            };

    private byte[] Noise()
    {
        var noise = new byte[_dice.Next(5, 5000)];
        _dice.NextBytes(noise);
        // Sometimes the length is valid.
        if (_dice.Next(2) == 0)
            (noise[0], noise[1]) = (0, 0);
        return noise;
    }
}
