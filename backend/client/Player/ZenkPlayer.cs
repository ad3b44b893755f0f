using Korvanth.Zenk.Avatar;

namespace Korvanth.Zenk.Player;

/// <summary>The backend's data about a player. Services share the object and update it.</summary>
public class ZenkPlayer : IEquatable<ZenkPlayer>
{
    /// <summary>Identifies the player in all requests.</summary>
    public string Id { get; set; } = "";

    /// <summary>The number that players see.</summary>
    public virtual string Uid { get; set; } = "";
    public string Name { get; set; } = "";
    public ZenkAvatar? Avatar { get; set; }

    /// <summary>In seconds.</summary>
    public int TimeInGame { get; set; }
    public long RegistrationDate { get; set; }
    public PlayerStatus? PlayerStatus { get; set; }
    public string TesterRole { get; set; } = "";
    public PlayerAttributes Attributes { get; set; } = [];

    /// <summary>Players without a known state are offline.</summary>
    public OnlineStatus OnlineStatus => PlayerStatus?.OnlineStatus ?? OnlineStatus.StateOffline;

    public PlayInGame? PlayInGame => PlayerStatus?.PlayInGame;

    public bool Equals(ZenkPlayer? other) => other?.Id == Id;

    public override bool Equals(object? other) => other?.GetType() == GetType() && Equals((ZenkPlayer)other);

    public override int GetHashCode() => Id?.GetHashCode() ?? 0;
}

/// <summary>The signed-in player.</summary>
public sealed class ZenkLocalPlayer : ZenkPlayer
{
    public override string Uid { get; set; } = "";
}

public static class ZenkPlayerExtension
{
    /// <summary>False for all players before the sign-in.</summary>
    public static bool IsLocal(this ZenkPlayer player) => ZenkPlayerService.Instance?.Player?.Id == player.Id;
}
