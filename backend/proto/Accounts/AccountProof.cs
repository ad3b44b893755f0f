/*
 * Takes sign-in codes apart and checks signatures made with account keys. Read looks at the form
 * of a code and not at its signature, so a caller must still ask IsSignedFor, with the backend's
 * own public key, before it relies on PlayerId. Judging Time and Nonce is left to the caller too.
 * AccountKey builds its codes with the same Encode methods and NonceSize, so a change of the
 * layout must be made in both classes.
 */
using System.Buffers.Binary;
using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace Korvanth.Zenk.Accounts;

/// <summary>
/// The content of a sign-in code: the public key (65 bytes), the time (8), a random number (16), and the signature (64) over these and the
/// backend's public key.
/// </summary>
public sealed class AccountProof
{
    internal const int NonceSize = 16;
    private const int PointSize = 65;
    /// <summary>
    /// 65 + 8 + 16 = 89 bytes; with the signature a code has 153, which are 204 characters of
    /// Base64Url.
    /// </summary>
    private const int HeadSize = PointSize + 8 + NonceSize;
    /// <summary>
    /// The two numbers of a P-256 signature at 32 bytes each, the fixed format that SignData and
    /// VerifyData use by default.
    /// </summary>
    private const int SignatureSize = 64;

    private readonly byte[] _bytes;

    private AccountProof(byte[] bytes) => _bytes = bytes;

    public byte[] PublicKey => _bytes[..PointSize];
    public DateTimeOffset Time => DateTimeOffset.FromUnixTimeMilliseconds(BinaryPrimitives.ReadInt64BigEndian(_bytes.AsSpan(PointSize)));
    public byte[] Nonce => _bytes[(HeadSize - NonceSize)..HeadSize];
    public string PlayerId => GetPlayerId(PublicKey);

    /// <summary>Returns null for an invalid code.</summary>
    public static AccountProof? Read(string authCode)
    {
        if (!Base64Url.IsValid(authCode, out var length) || length != HeadSize + SignatureSize)
            return null;
        var proof = new AccountProof(Base64Url.DecodeFromChars(authCode));
        return Math.Abs(BinaryPrimitives.ReadInt64BigEndian(proof._bytes.AsSpan(PointSize))) < 1L << 47 ? proof : null;
    }

    /// <summary>
    /// The backend's key is not in the code but is added here, so a code signed for one backend
    /// fails at another.
    /// </summary>
    public bool IsSignedFor(byte[] server) => Verify(PublicKey, [.. _bytes[..HeadSize], .. server], _bytes.AsSpan(HeadSize));

    /// <summary>
    /// The text is tested first because decoding throws on invalid Base64Url; such a signature
    /// counts as wrong.
    /// </summary>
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
        // The 4 marks an uncompressed point; X and Y follow with 32 bytes each, 65 in all.
        return [4, .. point.X!, .. point.Y!];
    }

    /// <summary>
    /// 24 hex digits are the first 12 bytes of the hash.
    /// </summary>
    internal static string GetPlayerId(byte[] point) => Convert.ToHexStringLower(SHA256.HashData(point))[..24];

    private static bool Verify(byte[] point, byte[] data, ReadOnlySpan<byte> signature)
    {
        // The key may come straight from a caller of IsSigned. With the length certain, both
        // slices below have exactly 32 bytes.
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
