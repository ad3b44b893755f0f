using System.Reflection;

namespace Korvanth.RpcSupport;

/// <summary>Finds a mark where it stands: on the class itself or on one of the interfaces that it implements.</summary>
public static class AttributeUtils
{
    public static T? GetAttribute<T>(Type type)
        where T : Attribute =>
        type.GetCustomAttribute<T>(true) ?? type.GetInterfaces().Select(GetAttribute<T>).FirstOrDefault(mark => mark != null);

    /// <summary>The first interface that has the same method decides, even when it carries no mark there.</summary>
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
