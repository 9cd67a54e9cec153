using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.UI;

namespace Journeys;

/// <summary>The player changes the language in the middle of a step: what the step says changes with it.</summary>
public sealed class LearnsInTwoLanguages : MissionJourney
{
    public override bool IsLong => true;

    protected override void Play()
    {
        BeginAfter(1, FirstFour[..1], FirstFour[1]);
        HearOut("0 letter");
        Until(static () => Words.Length > 0, "the step says what to do", 30);
        string english = Words;
        Speak("de");
        Expect(KrText.Sandpit_dealer);
        Check(Words != english, "German has words of its own");
        See("1 german");
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, KrUIScreen.ScreenType.ProfileSettings);
        Arrive(KrUIScreen.ScreenType.ProfileSettings);
        Speak("ja");
        KrUIManager.CompanyMenu.CloseMenu(enableHUD: true);
        Pass(1);
        Expect(KrText.Sandpit_dealer);
        See("2 japanese");
        Tap(KeyCode.O);
        Pass(0.8f);
        See("3 places");
    }

    private static void Speak(string code) =>
        KrTextManager.ChangeLanguage(KrTextManager.availableLanguages.Find(language => language.Name == code)!);

    private void Expect(KrText text)
    {
        string words = text.Translate();
        Check(Words == words, $"the step says \"{words}\", not \"{Words}\"");
    }
}
