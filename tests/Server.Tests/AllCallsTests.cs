/*
 * Sends calls by reflection to the RPC services in the assembly of IClanRemoteService, leaving out
 * those that IsOfAnotherConnection names. AllCalls finds the methods, Call invokes one on behalf
 * of a Resident and turns the outcome into a number, and the tests compare that number with
 * UnknownCall or Unexpected. A last test makes its calls directly, on a connection that has not
 * signed in yet.
 */
using System.Reflection;
using Google.Protobuf;

namespace Korvanth.Zenk.Server.Tests;

public class AllCallsTests
{
    private const int UnknownCall = 404;
    private const int Unexpected = 500;

    /// <summary>Calls that no client makes have a default body in their interface. All others must be answered, with any answer.</summary>
    [Fact]
    public void Every_call_of_the_client_is_implemented()
    {
        using var town = new Town();
        var player = town.SignIn("nadia");
        var wrong = new List<string>();

        // The condition groups as (answered) != (abstract). An abstract method that yields 404 is
        // listed, and so is one with a default body that yields anything else. An abstract method
        // refused with 2002 counts as answered.
        foreach (var method in AllCalls)
            if (Call(player, method, parameter => MakeValue(parameter.ParameterType)) != UnknownCall != method.IsAbstract)
                wrong.Add(NameOf(method));

        Assert.Empty(wrong);
    }

    /// <summary>Invalid values from a modified client must be refused, or change only its own player.</summary>
    [Fact]
    public void Unusual_arguments_neither_break_a_call_nor_affect_others()
    {
        const int rounds = 25;
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        var clan = bo.Clan.CreateClan("BO", "Friends of Bo", ClanType.ByRequest, default);
        var lobby = bo.Lobby.CreateLobby("FriendLobby", LobbyType.Private, 5, 2, default);
        // Taken after the clan and lobby exist and before ada's first odd call, so that a later
        // difference can come from her calls.
        var before = Describe();
        var values = new OddValues(1, ada.Id, bo.Id, clan.Id, lobby.Id);
        var broken = new HashSet<string>();
        for (var round = 0; round < rounds; round++)
            foreach (var method in AllCalls.Where(method => method.IsAbstract))
                if (Call(ada, method, parameter => values.Make(parameter.ParameterType)) == Unexpected)
                    broken.Add(NameOf(method));

        Assert.Empty(broken);
        Assert.Equal(before, Describe());

        // Reads bo's side alone, since ada may damage her own state. If bo has lost the clan, its
        // name becomes empty or First throws, and the test fails either way.
        string Describe() =>
            string.Join(
                '\n',
                bo.Inventory.GetPlayerInventory(default),
                bo.Player.GetCurrentPlayer(default).Name,
                bo.Clan.GetClan(default)?.Name,
                bo.Clan.GetClanMembers(default).First(member => member.PlayerFriend.Player.Id == bo.Id).RoleId
            );
    }

    [Fact]
    public void Calls_before_the_sign_in_are_refused()
    {
        using var town = new Town();
        using var stranger = new Resident(town, "nobody");
        stranger.Connect();

        Assert.Equal(401, Resident.Refusal(() => stranger.Player.GetCurrentPlayer(default)));
        Assert.Equal(
            2003,
            Resident.Refusal(() => stranger.Call<IHandshakeRemoteService>().Handshake(new Handshake { Ticket = "forged" }, default))
        );
        // The same stranger signs in after both refusals, so they must not spoil a later attempt.
        stranger.SignIn();
        Assert.NotEmpty(stranger.Player.GetCurrentPlayer(default).Id);
    }

    // These calls need a connection without a player. The calls of the room server have their own tests.
    private static bool IsOfAnotherConnection(Type service) =>
        service.Name.EndsWith("AuthRemoteService")
        || service.Name.StartsWith("IGameServer")
        || service.Name.StartsWith("IGS")
        || service == typeof(IHandshakeRemoteService)
        || service.Namespace!.Contains("Matchmaking");

    private static IEnumerable<MethodInfo> AllCalls =>
        typeof(IClanRemoteService)
            .Assembly.GetTypes()
            .Where(type => type.GetCustomAttribute<RpcServiceAttribute>() != null && !IsOfAnotherConnection(type))
            .SelectMany(service => service.GetMethods());

    /// <summary>
    /// Uses the name in the RpcAttribute, which can differ from the C# name. A service method
    /// without that attribute would throw here.
    /// </summary>
    private static string NameOf(MethodInfo method) => $"{method.DeclaringType!.Name}.{method.GetCustomAttribute<RpcAttribute>()!.Name}";

    /// <summary>
    /// Resident.Call is generic, so it is closed over the method's interface at run time.
    /// DoNotWrapExceptions lets Resident.Refusal see the service's own exception instead of a
    /// TargetInvocationException.
    /// </summary>
    private static int Call(Resident player, MethodInfo method, Func<ParameterInfo, object?> makeValue)
    {
        var remote = typeof(Resident).GetMethod(nameof(Resident.Call))!.MakeGenericMethod(method.DeclaringType!).Invoke(player, null);
        return Resident.Refusal(() =>
            method.Invoke(remote, BindingFlags.DoNotWrapExceptions, null, [.. method.GetParameters().Select(makeValue)], null)
        );
    }

    /// <summary>
    /// Makes the plainest value that a call can carry: messages and value types come from their
    /// parameterless constructor, arrays are empty, and other types become null.
    /// </summary>
    private static object? MakeValue(Type type)
    {
        if (type == typeof(string))
            return "x";
        if (type.IsArray)
            return Array.CreateInstance(type.GetElementType()!, 0);
        return type.IsValueType || typeof(IMessage).IsAssignableFrom(type) ? Activator.CreateInstance(type) : null;
    }
}
