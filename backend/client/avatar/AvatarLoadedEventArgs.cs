using Korvanth.Zenk.Avatar;

namespace Korvanth.Zenk.Player.Events;

/// <summary>Pictures that were asked for have been loaded, as far as they could be found, or could not be asked for.</summary>
public sealed record AvatarLoadedEventArgs(IReadOnlySet<ZenkAvatar> Avatars, Exception? Exception)
{
    public bool Success => Exception == null;
}
