using System.Reflection;

namespace Korvanth.RpcSupport;

/// <summary>Finds attributes on a class or on its interfaces.</summary>
public static class AttributeUtils
{
    public static T? GetAttribute<T>(Type type)
        where T : Attribute =>
        type.GetCustomAttribute<T>(true) ?? type.GetInterfaces().Select(GetAttribute<T>).FirstOrDefault(mark => mark != null);

    /// <summary>Uses the first interface with this method, even if it has no attribute there.</summary>
    public static T? GetAttribute<T>(MethodInfo method)
        where T : Attribute
    {
        if (method.GetCustomAttribute<T>(true) is { } own)
            return own;
        var parameters = Array.ConvertAll(method.GetParameters(), parameter => parameter.ParameterType);
        foreach (var parent in method.DeclaringType!.GetInterfaces())
            if (parent.GetMethod(method.Name, parameters) is { } declared)
                return GetAttribute<T>(declared);
        return null;
    }
}
