/*
 * Carries one match to the handlers of a match event and refuses null.
 */
namespace Korvanth.Zenk.Matches.Events;

public sealed class MatchFinishedEventArgs(ZenkMatch match)
{
    public ZenkMatch Match { get; } = match ?? throw new ArgumentNullException(nameof(match));
}
