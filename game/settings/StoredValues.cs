using System.ComponentModel.DataAnnotations;
using System.Reflection;

namespace Korvanth.Vashmere.Settings;

/// <summary>Takes out of a stored record what this version doesn't know: it may come from another one, or from somebody's hand.</summary>
internal static class StoredValues
{
    /// <returns>The names of the fields that have their standard value now.</returns>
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
