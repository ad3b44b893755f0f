namespace Korvanth.Zenk;

public enum ZenkEnvironment
{
    Production = 0,
    Stage = 1,
    Develop = 2,
}

/// <summary>The selected environment with its servers.</summary>
public sealed class ZenkEnvironmentConfig(ZenkEnvironment environment)
{
    public ZenkEnvironment Environment { get; } = environment;

    public string EnvironmentName => Environment.ToString();

    public IReadOnlyList<ZenkServerAddress> Servers => ZenkSettings.Instance.GetServers(Environment);

    /// <summary>A random server, to distribute the load.</summary>
    public ZenkServerAddress? RandomServer => Servers.RandomElement();
}

public static class EnumerableExtensions
{
    /// <summary>Returns null for an empty sequence.</summary>
    public static T? RandomElement<T>(this IEnumerable<T> enumerable)
    {
        ArgumentNullException.ThrowIfNull(enumerable);
        var list = enumerable as IReadOnlyList<T> ?? [.. enumerable];
        return list.Count == 0 ? default : list[Random.Shared.Next(list.Count)];
    }
}
