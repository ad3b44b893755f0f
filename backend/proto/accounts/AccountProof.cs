using System.Buffers.Binary;
using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace Korvanth.Zenk.Accounts;

/// <summary>
/// The content of a sign-in code: the public key (65 bytes), the time (8), a random number (16), the signature (64), and the address to which
/// the player has connected. The signature is for all of these and the backend's keys.
/// </summary>
public sealed class AccountProof
{
    internal const int NonceSize = 16;
    private const int PointSize = 65;
    private const int HeadSize = PointSize + 8 + NonceSize;
    private const int SignatureSize = 64;
    private const int LongestAddress = 300;

    private readonly byte[] _bytes;

    private AccountProof(byte[] bytes) => _bytes = bytes;

    public byte[] PublicKey => _bytes[..PointSize];
    public DateTimeOffset Time => DateTimeOffset.FromUnixTimeMilliseconds(BinaryPrimitives.ReadInt64BigEndian(_bytes.AsSpan(PointSize)));
    public byte[] Nonce => _bytes[(HeadSize - NonceSize)..HeadSize];
    public string PlayerId => GetPlayerId(PublicKey);

    /// <summary>The host and the port from the player's <c>join.json</c>, with a colon between them.</summary>
    public string Address => Encoding.UTF8.GetString(_bytes.AsSpan(HeadSize + SignatureSize));

    /// <summary>Returns null for an invalid code.</summary>
    public static AccountProof? Read(string authCode)
    {
        if (!Base64Url.IsValid(authCode, out var length) || length - HeadSize - SignatureSize is < 0 or > LongestAddress)
            return null;
        var proof = new AccountProof(Base64Url.DecodeFromChars(authCode));
        return Math.Abs(BinaryPrimitives.ReadInt64BigEndian(proof._bytes.AsSpan(PointSize))) < 1L << 47 ? proof : null;
    }

    public bool IsSignedFor(string key, string iv) =>
        Verify(
            PublicKey,
            [.. _bytes[..HeadSize], .. GetAudience(key, iv), .. _bytes[(HeadSize + SignatureSize)..]],
            _bytes.AsSpan(HeadSize, SignatureSize)
        );

    public static bool IsSigned(string text, string signature, byte[] publicKey) =>
        Base64Url.IsValid(signature) && Verify(publicKey, Encoding.UTF8.GetBytes(text), Base64Url.DecodeFromChars(signature));

    internal static byte[] Encode(DateTimeOffset time)
    {
        var bytes = new byte[8];
        BinaryPrimitives.WriteInt64BigEndian(bytes, time.ToUnixTimeMilliseconds());
        return bytes;
    }

    internal static byte[] Encode(ECDsa pair)
    {
        var point = pair.ExportParameters(false).Q;
        return [4, .. point.X!, .. point.Y!];
    }

    internal static byte[] GetAudience(string key, string iv) => SHA256.HashData(Encoding.UTF8.GetBytes(key + iv));

    internal static string GetPlayerId(byte[] point) => Convert.ToHexStringLower(SHA256.HashData(point))[..24];

    private static bool Verify(byte[] point, byte[] data, ReadOnlySpan<byte> signature)
    {
        if (point.Length != PointSize || point[0] != 4)
            return false;
        try
        {
            using var key = ECDsa.Create(
                new ECParameters
                {
                    Curve = ECCurve.NamedCurves.nistP256,
                    Q = new ECPoint { X = point[1..33], Y = point[33..] },
                }
            );
            return key.VerifyData(data, signature, HashAlgorithmName.SHA256);
        }
        catch (CryptographicException)
        {
            return false; // no point of the curve
        }
    }
}
