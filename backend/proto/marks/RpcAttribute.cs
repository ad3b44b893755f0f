namespace Korvanth.RpcSupport;

/// <summary>Gives the name under which the backend knows a call. Overloads have marks of their own.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RpcAttribute(string name) : Attribute
{
    public string Name { get; } = name;

    /// <summary>Arguments and result travel enciphered.</summary>
    public bool Encryption { get; set; }
}
