/*
 * Switches KrFontManager through several languages and checks which fallback font the regular and
 * bold faces hold; each step starts from the fonts that the one before left.
 */
using Kr.Engine;
using Kr.Localization;

namespace Game.Tests;

public sealed class FontPackTests : TextsFixture
{
    [Fact]
    public void Only_the_signs_of_the_language_in_use_are_loaded()
    {
        KrFontManager.LanguageChanged("ja");
        Font japanese = Fonts.Regular.Fallback!;
        Assert.NotSame(japanese, Fonts.Bold.Fallback); // a desktop has room for the bold face, too
        Assert.Equal(japanese.Name, Fonts.Bold.Fallback!.Name);
        // Choosing the same language again has to keep the loaded font object.
        KrFontManager.LanguageChanged("ja");
        Assert.Same(japanese, Fonts.Regular.Fallback);

        KrFontManager.LanguageChanged("ko");
        // The old language's font is destroyed, not merely detached.
        Assert.True(japanese.IsDestroyed);
        Assert.True(Fonts.Regular.Fallback);

        KrFontManager.LanguageChanged("zh-Hant");
        Assert.Null(Fonts.Regular.Fallback);
        KrFontManager.LanguageChanged("zh-CHS");
        Assert.True(Fonts.Regular.Fallback);

        KrFontManager.LanguageChanged("de");
        Assert.Null(Fonts.Regular.Fallback);
    }
}
