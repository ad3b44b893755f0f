using System.Text;

namespace Korvanth.Engine;

public enum ParameterKind
{
    Float,
    Int,
    Bool,

    /// <summary>Stays set until a transition uses it.</summary>
    Trigger,
}

/// <summary>A value with which game code controls a graph.</summary>
public readonly record struct AnimatorParameter(string Name, int Hash, ParameterKind Kind);

/// <summary>
/// Converts names to numbers: the 32-bit FNV-1a hash of the UTF-8 text. It must be the same on every computer, because it is sent between
/// clients.
/// </summary>
internal static class NameHash
{
    public static int Of(string name)
    {
        var longest = Encoding.UTF8.GetMaxByteCount(name.Length);
        var bytes = longest <= 256 ? stackalloc byte[longest] : new byte[longest];
        var hash = 2166136261;
        foreach (var b in bytes[..Encoding.UTF8.GetBytes(name, bytes)])
            hash = (hash ^ b) * 16777619;
        return (int)hash;
    }
}
