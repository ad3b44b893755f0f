using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace Korvanth.Zenk.Accounts;

/// <summary>
/// The key pair of a player's account, stored in a file that only the player can read. The file gives full access to the account on every
/// backend.
/// </summary>
public sealed class AccountKey : IDisposable
{
    private readonly ECDsa _pair;
    private readonly byte[] _point;

    private AccountKey(ECDsa pair) => (_pair, _point) = (pair, AccountProof.Encode(pair));

    /// <summary>The same on every backend.</summary>
    public string PlayerId => AccountProof.GetPlayerId(_point);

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

    /// <summary>
    /// Creates a sign-in code for the backend with these keys at this address. It is valid once and for one day. The backend's keys are known
    /// to all its players, so only the address keeps a hostile server from using the code there.
    /// </summary>
    public string CreateAuthCode(string key, string iv, string host, int port, DateTimeOffset now)
    {
        byte[] head = [.. _point, .. AccountProof.Encode(now), .. RandomNumberGenerator.GetBytes(AccountProof.NonceSize)];
        byte[] address = Encoding.UTF8.GetBytes($"{host}:{port}");
        return Base64Url.EncodeToString([
            .. head,
            .. _pair.SignData([.. head, .. AccountProof.GetAudience(key, iv), .. address], HashAlgorithmName.SHA256),
            .. address,
        ]);
    }

    /// <summary>Signs the receipt of a purchase.</summary>
    public string Sign(string text) => Base64Url.EncodeToString(_pair.SignData(Encoding.UTF8.GetBytes(text), HashAlgorithmName.SHA256));

    public void Dispose() => _pair.Dispose();
}
