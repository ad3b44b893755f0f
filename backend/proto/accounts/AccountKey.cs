using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace Korvanth.Zenk.Accounts;

/// <summary>
/// A player's account on the desktop: a key pair in a file that only the player can read. The file gives full access to the account, on
/// every backend.
/// </summary>
public sealed class AccountKey : IDisposable
{
    private readonly ECDsa _pair;
    private readonly byte[] _point;

    private AccountKey(ECDsa pair) => (_pair, _point) = (pair, AccountProof.Encode(pair));

    /// <summary>The id that every backend gives to this account's player.</summary>
    public string PlayerId => AccountProof.GetPlayerId(_point);

    /// <summary>Reads the key, or makes it when there is no such file yet.</summary>
    public static AccountKey Load(string path)
    {
        var pair = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        if (File.Exists(path))
            pair.ImportFromPem(File.ReadAllText(path));
        else
            PrivateFile.Write(path, pair.ExportPkcs8PrivateKeyPem());
        return new AccountKey(pair);
    }

    /// <summary>The code that signs the player in, once and within a day, at the backend with this pair of keys.</summary>
    public string CreateAuthCode(string key, string iv, DateTimeOffset now)
    {
        byte[] head = [.. _point, .. AccountProof.Encode(now), .. RandomNumberGenerator.GetBytes(AccountProof.NonceSize)];
        return Base64Url.EncodeToString([
            .. head,
            .. _pair.SignData([.. head, .. AccountProof.GetAudience(key, iv)], HashAlgorithmName.SHA256),
        ]);
    }

    /// <summary>Signs the receipt of a purchase.</summary>
    public string Sign(string text) => Base64Url.EncodeToString(_pair.SignData(Encoding.UTF8.GetBytes(text), HashAlgorithmName.SHA256));

    public void Dispose() => _pair.Dispose();
}
