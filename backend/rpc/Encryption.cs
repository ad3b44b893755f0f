using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;
using Korvanth.RpcSupport.Protobuf;

namespace Korvanth.RpcSupport;

/// <summary>
/// Encrypts the values of marked calls: AES-128, CBC, PKCS#7, with the same key and initialisation vector for every value. Both sides have
/// the keys in their configuration. They must never be logged.
/// </summary>
public sealed class Encryption : IDisposable
{
    private const int BlockSize = 16;

    private readonly Aes _aes = Aes.Create();
    private readonly byte[] _iv;

    public Encryption(string key, string iv)
    {
        _aes.Key = GetKeyAsBytes(key);
        _iv = GetKeyAsBytes(iv);
    }

    public byte[] Encrypt(byte[] value) => value.Length == 0 ? value : _aes.EncryptCbc(value, _iv);

    public byte[] Decrypt(byte[] value) => value.Length == 0 ? value : _aes.DecryptCbc(value, _iv);

    public BinaryValue? Encrypt(BinaryValue? value) => Transform(value, Encrypt);

    public BinaryValue? Decrypt(BinaryValue? value) => Transform(value, Decrypt);

    public void Dispose() => _aes.Dispose();

    private static BinaryValue? Transform(BinaryValue? value, Func<byte[], byte[]> transform)
    {
        if (value == null || value.IsNull)
            return value;
        var result = new BinaryValue { One = Transform(value.One, transform) };
        foreach (var element in value.Array)
            result.Array.Add(Transform(element, transform));
        return result;
    }

    private static ByteString Transform(ByteString value, Func<byte[], byte[]> transform) =>
        UnsafeByteOperations.UnsafeWrap(transform(value.ToByteArray()));

    private static byte[] GetKeyAsBytes(string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        Array.Resize(ref bytes, BlockSize);
        return bytes;
    }
}
