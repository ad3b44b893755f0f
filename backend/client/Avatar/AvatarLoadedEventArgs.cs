using Korvanth.Zenk.Avatar;

namespace Korvanth.Zenk.Player.Events;

/// <summary>Requested avatars were loaded, or the request has failed.</summary>
public sealed record AvatarLoadedEventArgs(IReadOnlySet<ZenkAvatar> Avatars, Exception? Exception)
{
    public bool Success => Exception == null;
}
