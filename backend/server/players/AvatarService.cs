using System.Security.Cryptography;

namespace Korvanth.Zenk.Server.Players;

/// <summary>Pictures of players and clans. An id is made from the picture, so what clients have kept under it stays right for ever.</summary>
internal sealed class AvatarService(Backend backend) : Service(backend), IAvatarRemoteService
{
    private const int LargestPicture = 64 * 1024;
    private const int LongestSide = 512;

    public AvatarBinary[] GetAvatars(string[] avatarIds, CancellationToken ct) =>
        [
            .. Db.All(
                $"SELECT id, picture FROM avatar WHERE id IN {avatarIds.Take(LargestPage)}",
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

    // Walks over the segments to the one with the size.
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
