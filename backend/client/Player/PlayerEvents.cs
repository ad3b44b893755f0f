/*
 * Payloads with which ZenkPlayerService passes kicks and bans from the backend to subscribers.
 */
namespace Korvanth.Zenk.Player.Events;

public sealed record PlayerKickedEventArgs(string Message);

/// <param name="Until">Milliseconds since 1970.</param>
public sealed record PlayerBannedEventArgs(int BanCode, string Message, long Until);

public sealed record DeviceBannedEventArgs;
