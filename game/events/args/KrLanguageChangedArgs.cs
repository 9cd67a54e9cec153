/*
 * Carries both languages, so a receiver of LanguageChanged can compare the old with the new.
 */
using System.Globalization;

namespace Kr.Events;

public sealed class KrLanguageChangedArgs(CultureInfo oldLanguage, CultureInfo newLanguage) : KrEventArgs
{
    [KrEventParameter(0)] public CultureInfo oldLanguage = oldLanguage;
    [KrEventParameter(1)] public CultureInfo newLanguage = newLanguage;
}
