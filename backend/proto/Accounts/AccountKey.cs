using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace Korvanth.Zenk.Accounts;

/// <summary>
/// The key pair of a player's account or of a server, stored in a file that only its owner can read. A player's file gives full access to the
/// account on every backend.
/// </summary>
public sealed class AccountKey : IDisposable
{
    private readonly ECDsa _pair;
    private readonly byte[] _point;

    private AccountKey(ECDsa pair) => (_pair, _point) = (pair, AccountProof.Encode(pair));

    /// <summary>The same on every backend.</summary>
    public string PlayerId => AccountProof.GetPlayerId(_point);

    public byte[] PublicKey => [.. _point];

    /// <summary>Reads the key, or creates the file if it does not exist.</summary>
    public static AccountKey Load(string path)
    {
        var pair = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        if (File.Exists(path))
            pair.ImportFromPem(File.ReadAllText(path));
        else
            PrivateFile.Write(path, pair.ExportPkcs8PrivateKeyPem());
        return new AccountKey(pair);
    }

    /// <summary>Creates a sign-in code for the backend with this public key. It is valid once and for one day.</summary>
    public string CreateAuthCode(byte[] server, DateTimeOffset now)
    {
        byte[] head = [.. _point, .. AccountProof.Encode(now), .. RandomNumberGenerator.GetBytes(AccountProof.NonceSize)];
        return Base64Url.EncodeToString([.. head, .. _pair.SignData([.. head, .. server], HashAlgorithmName.SHA256)]);
    }

    /// <summary>Signs the receipt of a purchase, or the host of a server.</summary>
    public string Sign(string text) => Base64Url.EncodeToString(_pair.SignData(Encoding.UTF8.GetBytes(text), HashAlgorithmName.SHA256));

    public void Dispose() => _pair.Dispose();
}
