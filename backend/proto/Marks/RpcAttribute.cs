namespace Korvanth.RpcSupport;

/// <summary>The name of a remote call. Overloads have their own names.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RpcAttribute(string name) : Attribute
{
    public string Name { get; } = name;

    /// <summary>Arguments and result are encrypted.</summary>
    public bool Encryption { get; set; }
}
