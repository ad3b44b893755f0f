namespace Korvanth.Zenk.Avatar;

/// <summary>A player's or clan's avatar. The data is available after <see cref="ZenkAvatarService"/> has loaded it.</summary>
public sealed class ZenkAvatar(string id, byte[]? data)
{
    /// <summary>A new picture has a new id.</summary>
    public string Id { get; } = id;
    public byte[]? Data { get; set; } = data;

    /// <summary>Returns null for players without an avatar.</summary>
    public static ZenkAvatar? Create(string? id, byte[]? data) => string.IsNullOrEmpty(id) ? null : new ZenkAvatar(id, data);
}
