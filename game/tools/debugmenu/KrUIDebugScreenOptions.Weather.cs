using Kr.VisualFx;

namespace Kr.UI;

// Rain, fog and storm at will.
public sealed partial class KrUIDebugScreenOptions
{
    /// <summary>The progress at which a spell of weather is at its height.</summary>
    private const float Height = 0.5f;

    private Dropdown dropdownWeather = null!;

    private void AddWeather(DebugSheet sheet) => dropdownWeather = sheet.Choice(ChooseWeather);

    private void FillWeather()
    {
        KrVisualFxSystem fx = KrVisualFxSystem.Instance;
        dropdownWeather.Options = ["Usual weather", .. fx.atmosphereSequences.Select(static spell => spell.id)];
        dropdownWeather.SetQuietly(fx.ActiveAtmosphereSequenceId + 1);
    }

    /// <param name="choice">0 ends the spell that goes on.</param>
    private static void ChooseWeather(int choice)
    {
        KrVisualFxSystem fx = KrVisualFxSystem.Instance;
        if (choice == 0) fx.AtmosphereSequenceEnded();
        else fx.StartAtmosphereSequence(choice - 1, Height);
    }
}
