using System.Security.Cryptography;

namespace Korvanth.Zenk.Server.Players;

/// <summary>The avatars of players and clans. The id is derived from the picture, so clients can cache it forever.</summary>
internal sealed class AvatarService(Backend backend) : Service(backend), IAvatarRemoteService
{
    private const int LargestPicture = 64 * 1024;
    private const int LongestSide = 512;

    // The limit for one answer. A larger one would close the client's connection.
    private const int MostBytes = 16 * 1024 * 1024;

    /// <summary>Returns as many as fit into one answer. The client requests the rest again.</summary>
    public AvatarBinary[] GetAvatars(string[] avatarIds, CancellationToken ct) =>
        [
            .. Db.All(
                $"""
                SELECT id, picture FROM avatar WHERE id IN (
                    SELECT id FROM (
                        SELECT id, SUM(LENGTH(picture)) OVER (ORDER BY id) AS total FROM avatar WHERE id IN {avatarIds.Take(LargestPage)}
                    ) WHERE total <= {MostBytes}
                )
                """,
                row => new AvatarBinary { Id = row.Text(0), Avatar = UnsafeByteOperations.UnsafeWrap(row.Bytes(1)) }
            ),
        ];

    public string Keep(byte[] picture)
    {
        if (picture.Length > LargestPicture || !IsJpeg(picture, LongestSide))
            throw Refused.OutOfRange;
        var id = Convert.ToHexStringLower(SHA256.HashData(picture))[..32];
        Db.Execute($"INSERT OR IGNORE INTO avatar VALUES ({id}, {picture})");
        return id;
    }

    /// <summary>Replaces the picture that a player has chosen, with a limit for the frequency.</summary>
    public string Replace(string earlier, byte[] picture, Action<string> use)
    {
        Backend.PicturePace.Count(Me);
        var id = Keep(picture);
        use(id);
        Forget(earlier);
        return id;
    }

    /// <summary>Deletes a picture unless it is still used.</summary>
    public void Forget(string id) =>
        Db.Execute(
            $"""
            DELETE FROM avatar WHERE id = {id}
            AND NOT EXISTS (SELECT 1 FROM player WHERE avatar = {id}) AND NOT EXISTS (SELECT 1 FROM clan WHERE avatar = {id})
            """
        );

    /// <summary>Deletes all unused pictures.</summary>
    public void Tidy() =>
        Db.Execute($"DELETE FROM avatar WHERE id NOT IN (SELECT avatar FROM player) AND id NOT IN (SELECT avatar FROM clan)");

    // Reads the JPEG segments up to the one that contains the size.
    private static bool IsJpeg(ReadOnlySpan<byte> file, int longestSide)
    {
        if (file is not [0xFF, 0xD8, ..])
            return false;
        for (var at = 2; at + 9 <= file.Length && file[at] == 0xFF; at += 2 + (file[at + 2] << 8 | file[at + 3]))
        {
            var kind = file[at + 1];
            if (kind is >= 0xC0 and <= 0xCF and not (0xC4 or 0xC8 or 0xCC))
                return (file[at + 5] << 8 | file[at + 6]) <= longestSide && (file[at + 7] << 8 | file[at + 8]) <= longestSide;
        }
        return false;
    }
}
