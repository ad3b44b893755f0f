namespace Korvanth.Zenk.Server.Accounts;

/// <summary>The stored data of a ticket. It only contains the ticket's hash.</summary>
internal sealed record Ticket(byte[] Hash, string PlayerId, string GameVersion, string Locale, string DeviceId);
