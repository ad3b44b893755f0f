namespace Korvanth.Engine;

/// <summary>The computer can show no window. The message tells players what is missing.</summary>
public sealed class NoWindowException(string message) : Exception(message);
