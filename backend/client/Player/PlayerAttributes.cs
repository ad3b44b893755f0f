using System.Collections.Concurrent;
using Korvanth.Zenk.Avatar;

namespace Korvanth.Zenk.Player;

/// <summary>
/// Additional data of a player by key, mainly about their clan. In a set of changes, an empty value removes the key. The backend's events
/// change it while the game reads it.
/// </summary>
public sealed class PlayerAttributes() : ConcurrentDictionary<string, Attribute?>(concurrencyLevel: 1, capacity: 5)
{
    public string? GetString(string key) => this.GetValueOrDefault(key)?.StringValue;
}

public sealed class Attribute
{
    public string? StringValue { get; }
    public int IntValue { get; }
    public float FloatValue { get; }
    public bool BooleanValue { get; }
    public ZenkAvatar? AvatarValue { get; }

    public Attribute(string value) => StringValue = value;

    public Attribute(int value) => IntValue = value;

    public Attribute(float value) => FloatValue = value;

    public Attribute(bool value) => BooleanValue = value;

    public Attribute(ZenkAvatar value) => AvatarValue = value ?? throw new ArgumentNullException(nameof(value));

    /// <summary>Only texts can be empty.</summary>
    public bool IsEmpty() => StringValue is "";
}
