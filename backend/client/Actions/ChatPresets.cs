using System.Diagnostics.CodeAnalysis;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Zenk.Actions;

/// <summary>
/// Chat messages with a button. The sender only sends a key. Every reader sees a text in their own language, and a button for an action
/// with the sender.
/// </summary>
public static class ChatPresets
{
    private static readonly OrderedDictionary<string, ChatPreset> _presets = new()
    {
        ["#AddFriend"] = new AddFriendPreset(),
        ["#JoinClan"] = new JoinClanPreset(),
    };

    /// <summary>The whole message must be the key.</summary>
    public static bool TryGetPreset(string text, [NotNullWhen(true)] out ChatPreset? preset) => _presets.TryGetValue(text, out preset);

    public static ChatPreset? GetPreset(string key) => _presets.GetValueOrDefault(key);

    public static string[] GetKeys() => [.. _presets.Keys];
}

public abstract class ChatPreset(string term)
{
    public string ButtonText => ActionScreens.Current.GetText(term);

    /// <summary>Shown in place of the key.</summary>
    public string MessageText => ActionScreens.Current.GetText(term);

    public abstract Task Execute(ZenkFriend sender);

    /// <summary>The local player may send this message.</summary>
    public abstract bool CanSend(ZenkPlayer? player);

    /// <summary>The button is enabled for the reader.</summary>
    public abstract bool IsAvailable(ZenkFriend sender);
}

public sealed class AddFriendPreset() : ChatPreset("FriendActions/AddFriend")
{
    private readonly AddFriendAction _action = new();

    public override bool CanSend(ZenkPlayer? player) => true;

    public override bool IsAvailable(ZenkFriend sender) => _action.IsAvailable(sender);

    public override Task Execute(ZenkFriend sender) => _action.Execute(sender);
}

public sealed class JoinClanPreset() : ChatPreset("Clan/Join")
{
    private readonly SendJoinRequestToClanAction _action = new();

    public override bool CanSend(ZenkPlayer? player) =>
        ZenkClanService.Instance is { } clans && clans.IsInClan() && clans.GetClan().ClanType != ZenkClanType.Closed;

    public override bool IsAvailable(ZenkFriend sender) => !ZenkClanService.Instance!.IsInClan();

    public override async Task Execute(ZenkFriend sender) =>
        await _action.Execute(await ZenkClanService.Instance!.GetClanByIdAsync(sender.GetClanId()!));
}
