using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using Korvanth.Zenk.Accounts;
using Korvanth.Zenk.Server.Players;

namespace Korvanth.Zenk.Server.Accounts;

/// <summary>The sign-in: checks an account, creates a ticket, and assigns a connection to its player.</summary>
internal sealed class AccountService(Backend backend)
    : Service(backend),
        IGoogleAuthRemoteService,
        ITestAuthRemoteService,
        IFacebookAuthRemoteService,
        IGameCenterAuthRemoteService,
        IAppleIdAuthRemoteService,
        IHuaweiAuthRemoteService,
        IHandshakeRemoteService
{
    private static readonly TimeSpan _proofLifetime = TimeSpan.FromHours(24);
    private static readonly TimeSpan _ticketLifetime = TimeSpan.FromDays(30);

    /// <summary>For each player. The latest ones count.</summary>
    private const int MostTickets = 50;

    /// <summary>The limit for what is stored with each ticket.</summary>
    private const int LongestText = 128;

    public GoogleAuthResponse EncryptedAuth(GoogleAuthRequest request, CancellationToken ct)
    {
        var auth = request.AuthGoogle ?? throw Refused.WrongArguments;
        // Before anything else, because the codes of other versions can differ.
        if (!IsOwnVersion(auth.GameVersion))
            throw Refused.WrongVersion;
        var proof = AccountProof.Read(auth.AuthCode) ?? throw Refused.MalformedProof;
        var age = Now - proof.Time.ToUnixTimeMilliseconds();
        if (Math.Abs(age) > _proofLifetime.TotalMilliseconds || !proof.IsSignedFor(Backend.Identity.PublicKey))
            throw Refused.WrongProof;
        if (Db.Any($"SELECT 1 FROM used_proof WHERE nonce = {proof.Nonce}"))
            throw Refused.UsedProof;

        // Each sign-in is stored for some time.
        Backend.NewsPace.Count(proof.PlayerId);
        Db.Execute($"DELETE FROM used_proof WHERE expires < {Now}");
        Db.Execute($"INSERT INTO used_proof VALUES ({proof.Nonce}, {Now + 2 * (long)_proofLifetime.TotalMilliseconds})");
        return new GoogleAuthResponse
        {
            Ticket = SignIn(proof.PlayerId, proof.PublicKey, auth.GameVersion, auth.Locale, request.DeviceInfo),
        };
    }

    public TestAuthResponse EncryptedAuth(TestAuthRequest request, CancellationToken ct)
    {
        var auth = request.AuthTest ?? throw Refused.WrongArguments;
        if (!Backend.Settings.AllowTokenSignIn || !Backend.Caller.IsLocal || auth.Token.Length == 0)
            throw Refused.WrongProof;
        if (!IsOwnVersion(auth.GameVersion))
            throw Refused.WrongVersion;
        var playerId = Convert.ToHexStringLower(Hash("token:" + auth.Token))[..24];
        return new TestAuthResponse { Ticket = SignIn(playerId, [], auth.GameVersion, auth.Locale, request.DeviceInfo) };
    }

    public FacebookAuthResponse EncryptedAuth(FacebookAuthRequest request, CancellationToken ct) => throw Refused.WrongProof;

    public GameCenterAuthResponse EncryptedAuth(GameCenterAuthRequest request, CancellationToken ct) => throw Refused.WrongProof;

    public AppleIdAuthResponse EncryptedAuth(AppleIdAuthRequest request, CancellationToken ct) => throw Refused.WrongProof;

    public HuaweiAuthResponse EncryptedAuth(HuaweiAuthRequest request, CancellationToken ct) => throw Refused.WrongProof;

    public void Handshake(Handshake handshake, CancellationToken ct)
    {
        // A game that was open during the server's update has to sign in again, and is then told that it has another version.
        if (Find(handshake.Ticket) is not { } ticket || !IsOwnVersion(ticket.GameVersion))
            throw Refused.UnknownTicket;
        Backend.Bans.Refuse(ticket.PlayerId, ticket.DeviceId);
        var before = Backend.Sessions.Find(ticket.PlayerId);
        if (before == null)
            RefuseWhenFull();
        Backend.NewsPace.Count(ticket.PlayerId);
        Db.Execute($"UPDATE ticket SET expires = {Now + (long)_ticketLifetime.TotalMilliseconds} WHERE hash = {ticket.Hash}");

        Backend.Caller.Bind(Peer.Player, ticket.PlayerId);
        Backend.Sessions.Add(new Session(ticket.PlayerId, Backend.Caller, ticket));
        // Nothing changes if a client sends its ticket again on the same connection.
        if (before != null && before.Connection != Backend.Caller)
            Replace(before, ticket);
        Backend.Players.Welcome(ticket.PlayerId);
    }

    /// <summary>Returns the ticket of a player who begins a match. It does not expire while they are online.</summary>
    public Ticket? FindForMatch(string ticket)
    {
        var hash = Hash(ticket);
        return Backend.Sessions.All.FirstOrDefault(session => session.Ticket.Hash.AsSpan().SequenceEqual(hash))?.Ticket ?? Find(ticket);
    }

    /// <summary>Returns null for an unknown or expired ticket.</summary>
    private Ticket? Find(string ticket)
    {
        var hash = Hash(ticket);
        return Db.First(
            $"SELECT player, version, locale, device FROM ticket WHERE hash = {hash} AND expires > {Now}",
            row => new Ticket(hash, row.Text(0), row.Text(1), row.Text(2), row.Text(3))
        );
    }

    private string SignIn(string playerId, byte[] publicKey, string gameVersion, string locale, DeviceInfo? device)
    {
        var deviceId = device?.DeviceId ?? "";
        if (Math.Max(gameVersion.Length, Math.Max(locale.Length, deviceId.Length)) > LongestText)
            throw Refused.WrongArguments;
        Backend.Bans.Refuse(playerId, deviceId);
        RefuseWhenFull();
        if (!Db.Any($"SELECT 1 FROM player WHERE id = {playerId}"))
        {
            if (!Backend.TryCountAddress(Backend.AccountPace, "account"))
                throw Refused.ServerFull;
            Backend.Players.Create(playerId, publicKey);
        }
        // In a school, many players have the same address. Some of them have to wait until another day.
        if (Backend.Belongings.WaitsForStart(playerId) && Backend.TryCountAddress(Backend.GiftPace, "account"))
            Backend.Belongings.GiveStart(playerId);
        // A game that has just been started has no kills to report.
        Backend.PlayedTime.BeginAgain(playerId, PlayedTime.UncountedKills);
        return CreateTicket(playerId, gameVersion, locale, deviceId);
    }

    public string CreateTicket(string playerId, string gameVersion, string locale, string deviceId)
    {
        var ticket = Base64Url.EncodeToString(RandomNumberGenerator.GetBytes(32));
        var expires = Now + (long)_ticketLifetime.TotalMilliseconds;
        Db.Execute($"DELETE FROM ticket WHERE expires < {Now}");
        Db.Execute($"INSERT INTO ticket VALUES ({Hash(ticket)}, {playerId}, {gameVersion}, {locale}, {deviceId}, {expires})");
        Db.Execute(
            $"""
            DELETE FROM ticket WHERE player = {playerId} AND expires <
            (SELECT expires FROM ticket WHERE player = {playerId} ORDER BY expires DESC LIMIT 1 OFFSET {MostTickets - 1})
            """
        );
        return ticket;
    }

    // The same ticket belongs to the same game after a lost connection. Another ticket belongs to a second game, and only one may play.
    private void Replace(Session before, Ticket ticket)
    {
        if (before.Ticket.Hash.AsSpan().SequenceEqual(ticket.Hash))
        {
            before.Connection.Close();
            return;
        }
        Backend
            .Pushes.To<IInternalRemoteEventListener>([before.Connection])
            .OnPlayerKicked(new OnPlayerKicked { Message = "Your account has signed in elsewhere." });
        Backend.Pushes.CloseAfterwards(before.Connection);
    }

    private bool IsOwnVersion(string gameVersion) => Backend.Options.GameVersion is not { } own || Release(own) == Release(gameVersion);

    private void RefuseWhenFull()
    {
        if (Backend.Sessions.All.Count >= Backend.Options.MaxPlayers)
            throw Refused.ServerFull;
    }

    private static string Release(string version) => string.Join('.', version.Split('.').Take(2));

    private static byte[] Hash(string text) => SHA256.HashData(Encoding.UTF8.GetBytes(text));
}
