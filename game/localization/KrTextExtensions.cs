using System.Globalization;
using Kr.Localization;

namespace Kr;

/// <summary>The texts of the current language by their ids.</summary>
public static class KrTextExtensions
{
    public static string Translate(this KrText id) => KrTextManager.GetTranslation(id);

    /// <summary>Fills the text's places {0}, {1}, ... as the player's language writes numbers and dates.</summary>
    public static string Translate(this KrText id, params object?[] args) =>
        KoreanParticles.Fit(string.Format(KrTextManager.currentLanguage ?? CultureInfo.CurrentCulture, id.Translate(), args));

    public static string[] Translate(this KrText[] ids) => Array.ConvertAll(ids, id => id.Translate());
}
