namespace Korvanth.Zenk.Avatar;

/// <summary>Somebody's picture. Its bytes are there once <see cref="ZenkAvatarService"/> has loaded them.</summary>
public sealed class ZenkAvatar(string id, byte[]? data)
{
    /// <summary>A changed picture has another id.</summary>
    public string Id { get; } = id;
    public byte[]? Data { get; set; } = data;

    /// <summary>Returns null for players without a picture.</summary>
    public static ZenkAvatar? Create(string? id, byte[]? data) => string.IsNullOrEmpty(id) ? null : new ZenkAvatar(id, data);
}
