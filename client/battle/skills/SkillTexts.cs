using System.Globalization;
using System.Text.RegularExpressions;
using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>The texts of skills, with the numbers of their records in them.</summary>
public static partial class SkillTexts
{
    /// <summary>
    /// "$CHANCE%" becomes the property's value in hundredths, "$DAMAGE" its value, "DURATION" the turns. A share without a sign is read in hundredths too.
    /// </summary>
    public static string Readable(SkillProto skill, string text)
    {
        text = text.Replace("DURATION", Number(skill.SkillEffectDuration));
        return Placeholder().Replace(text, found =>
        {
            foreach (var property in skill.Properties)
                if (property.Name == found.Groups["name"].Value)
                    return Number(property.SkillValue * (property.SkillValue < 1 || found.Groups["sign"].Length > 0 ? 100 : 1)) + found.Groups["sign"].Value;
            return found.Value[1..];
        });
    }

    /// <summary>The shortest form, as "1.5" or "30".</summary>
    public static string Number(float value) => value.ToString("G7", CultureInfo.InvariantCulture);

    [GeneratedRegex(@"\$(?<name>[A-Z_]*[A-Z])?(?<sign>%)?")]
    private static partial Regex Placeholder();
}
