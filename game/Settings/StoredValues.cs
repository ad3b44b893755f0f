using System.ComponentModel.DataAnnotations;
using System.Reflection;

namespace Korvanth.Vashmere.Settings;

/// <summary>Replaces unknown values in stored settings by their defaults. They may come from another version or from an edited file.</summary>
internal static class StoredValues
{
    /// <returns>The names of the fields that were replaced.</returns>
    public static string[] Repair(object record, object defaults)
    {
        var repaired = new List<string>();
        foreach (var field in record.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            var (value, standard) = (field.GetValue(record), field.GetValue(defaults));
            if (
                value == null && standard != null
                || value is Enum choice && !Enum.IsDefined(choice.GetType(), choice)
                || field.GetCustomAttribute<RangeAttribute>() is { } range && !range.IsValid(value)
            )
            {
                field.SetValue(record, standard);
                repaired.Add(field.Name);
            }
            else if (value != null && value.GetType() is { IsClass: true } type && type.Assembly == typeof(StoredValues).Assembly)
                repaired.AddRange(Repair(value, standard ?? Activator.CreateInstance(type)!));
        }
        return [.. repaired];
    }
}
