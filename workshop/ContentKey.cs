using System.Security.Cryptography;
using System.Text;

namespace Korvanth.Workshop;

/// <summary>The name of something that is kept on disk. It changes with the content and with the code that makes something of it.</summary>
internal static class ContentKey
{
    private static readonly string _code = $"{typeof(ContentKey).Module.ModuleVersionId} {typeof(Solid).Module.ModuleVersionId}";

    public static string Of(string content) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(_code + content)).AsSpan(0, 16));
}
