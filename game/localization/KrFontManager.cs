using Kr.Engine;

namespace Kr.Localization;

/// <summary>
/// Gives the game's fonts the signs of Japanese, Korean or Chinese while such a language is in use. One extra pack is loaded at a time.
/// </summary>
public static class KrFontManager
{
    private static readonly LanguageFontPack primary = new("primary",
        "Fonts/RobotoCondensed-Bold", "Fonts/RobotoCondensed-Light", "Fonts/RobotoCondensed-Regular");

    private static readonly LanguageFontPack jp = AsianPack("ja", "jp");
    private static readonly LanguageFontPack kc = AsianPack("ko", "kr");
    private static readonly LanguageFontPack zhHans = AsianPack("zh-Hans", "sc");

    private static LanguageFontPack[] addditions = [];

    private static bool isInitialized;

    private static LanguageFontPack AsianPack(string id, string face) => new(id,
        $"Fonts/{id}/NotoSansCJK{face}-Bold", $"Fonts/{id}/NotoSansCJK{face}-Light", $"Fonts/{id}/NotoSansCJK{face}-Regular");

    /// <summary>Loads the game's own fonts. Later calls do nothing.</summary>
    public static void Init()
    {
        if (isInitialized) return;
        primary.Load(loadLight: KrAdministration.IsConsole, loadBold: true);
        primary.ClearFallbackFonts();
        addditions = [jp, kc, zhHans];
        isInitialized = true;
    }

    /// <summary>Whether this computer has the letters of a language. Without them it isn't offered.</summary>
    public static bool CanWrite(string language) =>
        !Array.Exists([jp, kc, zhHans], pack => pack.id == CodeOf(language)) || Fonts.HasFaceFor(CodeOf(language));

    /// <summary>Hangs the extra pack of this language into the game's fonts, or none. The one before leaves memory.</summary>
    public static void LanguageChanged(string newLangString)
    {
        string code = CodeOf(newLangString);
        if (!isInitialized) Init();
        LanguageFontPack? loaded = Array.FindLast(addditions, static pack => pack.isLoaded);
        LanguageFontPack? wanted = Array.FindLast(addditions, pack => pack.id == code);
        if (wanted == loaded) return;
        primary.ClearFallbackFonts();
        loaded?.Unload();
        if (wanted is null) return;
        bool hasRoom = KrAdministration.IsDesktop && Fonts.HasFaceFor(code, FontWeight.Bold);
        wanted.Load(loadLight: KrAdministration.IsConsole, loadBold: KrAdministration.IsConsole || hasRoom);
        if (wanted.isLoaded) primary.SetFallback(wanted);
    }

    [Unused] public static void CleanUp() => primary.ClearFallbackFonts();

    /// <summary>Chinese has two codes for each of its scripts.</summary>
    private static string CodeOf(string language) => language switch
    {
        "zh-CHS" => "zh-Hans",
        "zh-CHT" => "zh-Hant",
        _ => language,
    };

    /// <summary>The faces of one family.</summary>
    public sealed class LanguageFontPack
    {
        private const int BoldIndex = 0, LightIndex = 1, RegularIndex = 2;

        private static readonly FontWeight[] weights = [FontWeight.Bold, FontWeight.Light, FontWeight.Regular];

        public Font? bold;
        public Font? light;
        public Font? regular;

        public bool isLoaded { get; private set; }

        /// <summary>The code of its language, or "primary".</summary>
        public readonly string id;

        /// <summary>Names of the bold, the light and the regular face.</summary>
        public readonly string[] assetPaths;

        public LanguageFontPack(string id, params string[] assetPaths)
        {
            this.id = id;
            this.assetPaths = assetPaths;
            for (int i = 0; i < assetPaths.Length; i++)
            {
                FontWeight weight = weights[i];
                Resources.Register(assetPaths[i], () => id == "primary" ? Fonts.Own(weight) : Fonts.ForLanguage(id, weight));
            }
        }

        public void Load(bool loadLight, bool loadBold)
        {
            if (isLoaded) return;
            if (loadBold) bold = Resources.Load<Font>(assetPaths[BoldIndex]);
            if (loadLight) light = Resources.Load<Font>(assetPaths[LightIndex]);
            regular = Resources.Load<Font>(assetPaths[RegularIndex]);
            isLoaded = regular && (!loadBold || bold) && (!loadLight || light);
            if (!isLoaded) Log.Warning($"Can't load {id} font pack. Is Resources not available?");
        }

        public void Unload()
        {
            if (!isLoaded) return;
            bold = null;
            light = null;
            regular = null;
            foreach (string path in assetPaths) Resources.Release<Font>(path);
            isLoaded = false;
        }

        /// <summary>What these faces lack is written with another pack's; its regular one does for those that it hasn't loaded.</summary>
        public void SetFallback(LanguageFontPack fallback)
        {
            if (!isLoaded)
            {
                Log.Error($"Trying to add fall back with an unloaded Font Pack. {fallback.id} to {id}");
                return;
            }
            Hang(fallback.bold ? fallback.bold : fallback.regular, fallback.light ? fallback.light : fallback.regular, fallback.regular);
        }

        public void ClearFallbackFonts()
        {
            if (isLoaded) Hang(null, null, null);
            else Log.Error($"Trying to clear fall back with an unloaded Font Pack. {id}");
        }

        private void Hang(Font? toBold, Font? toLight, Font? toRegular)
        {
            if (bold) bold.Fallback = toBold;
            if (light) light.Fallback = toLight;
            if (regular) regular.Fallback = toRegular;
        }
    }
}
