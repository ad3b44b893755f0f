using System.Reflection;
using Google.Protobuf;

namespace Korvanth.Zenk.Server.Tests;

public class AllCallsTests
{
    private const int UnknownCall = 404;

    /// <summary>An interface gives a body to the calls that no client makes; all others must be answered, whatever the answer.</summary>
    [Fact]
    public void Every_call_is_known_unless_nobody_makes_it()
    {
        using var town = new Town();
        var player = town.SignIn("nadia");
        var wrong = new List<string>();

        foreach (
            var service in typeof(IClanRemoteService)
                .Assembly.GetTypes()
                .Where(type => type.GetCustomAttribute<RpcServiceAttribute>() != null)
        )
        foreach (var method in service.GetMethods())
        {
            if (IsOfAnotherConnection(service))
                continue;
            var remote = typeof(Resident).GetMethod(nameof(Resident.Call))!.MakeGenericMethod(service).Invoke(player, null);
            var isKnown =
                Resident.Refusal(() =>
                    method.Invoke(remote, BindingFlags.DoNotWrapExceptions, null, [.. method.GetParameters().Select(MakeValue)], null)
                ) != UnknownCall;
            if (isKnown != method.IsAbstract)
                wrong.Add($"{service.Name}.{method.GetCustomAttribute<RpcAttribute>()!.Name}");
        }

        Assert.Empty(wrong);
    }

    [Fact]
    public void Nobody_is_answered_before_he_has_said_who_he_is()
    {
        using var town = new Town();
        using var stranger = new Resident(town, "nobody");
        stranger.Connect();

        Assert.Equal(401, Resident.Refusal(() => stranger.Player.GetCurrentPlayer(default)));
        Assert.Equal(
            2003,
            Resident.Refusal(() => stranger.Call<IHandshakeRemoteService>().Handshake(new Handshake { Ticket = "forged" }, default))
        );
        stranger.SignIn();
        Assert.NotEmpty(stranger.Player.GetCurrentPlayer(default).Id);
    }

    // Signing in needs a connection that is nobody's yet; the room server has its own tests.
    private static bool IsOfAnotherConnection(Type service) =>
        service.Name.EndsWith("AuthRemoteService")
        || service.Name.StartsWith("IGameServer")
        || service.Name.StartsWith("IGS")
        || service == typeof(IHandshakeRemoteService)
        || service.Namespace!.Contains("Matchmaking");

    private static object? MakeValue(ParameterInfo parameter)
    {
        var type = parameter.ParameterType;
        if (type == typeof(string))
            return "x";
        if (type.IsArray)
            return Array.CreateInstance(type.GetElementType()!, 0);
        return type.IsValueType || typeof(IMessage).IsAssignableFrom(type) ? Activator.CreateInstance(type) : null;
    }
}
