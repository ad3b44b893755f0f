namespace Korvanth.Zenk.Server.Accounts;

/// <summary>What a sign-in left with the ticket that it gave out. The ticket itself is nowhere to be found here, only its hash.</summary>
internal sealed record Ticket(byte[] Hash, string PlayerId, string GameVersion, string Locale, string DeviceId);
