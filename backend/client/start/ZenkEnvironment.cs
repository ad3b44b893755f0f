namespace Korvanth.Zenk;

public enum ZenkEnvironment
{
    Production = 0,
    Stage = 1,
    Develop = 2,
}

/// <summary>The environment that was chosen at the start, with its servers.</summary>
public sealed class ZenkEnvironmentConfig(ZenkEnvironment environment)
{
    public ZenkEnvironment Environment { get; } = environment;

    public string EnvironmentName => Environment.ToString();

    public IReadOnlyList<ZenkServerAddress> Servers => ZenkSettings.Instance.GetServers(Environment);

    /// <summary>Any of the servers: that spreads the players.</summary>
    public ZenkServerAddress? RandomServer => Servers.RandomElement();
}

public static class EnumerableExtensions
{
    /// <summary>Every element has the same chance. Without elements there is none.</summary>
    public static T? RandomElement<T>(this IEnumerable<T> enumerable)
    {
        ArgumentNullException.ThrowIfNull(enumerable);
        var list = enumerable as IReadOnlyList<T> ?? [.. enumerable];
        return list.Count == 0 ? default : list[Random.Shared.Next(list.Count)];
    }
}
