namespace Korvanth.Base;

/// <summary>
/// Marks a changeable static that all clients of the process share, such as a hardware device. Access to it must be thread-safe.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Event)]
public sealed class PerProcessAttribute : Attribute;
