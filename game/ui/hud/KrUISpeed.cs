using System.Globalization;
using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>The machine's speed and, for a moment after each shift, its gear.</summary>
public partial class KrUISpeed : KrBehaviour
{
    private const float SecondsOfGear = 1, GapBeforeUnit = 12;

    internal static readonly Lettering Figure = new(76, FontWeight.Light, 76);

    // Ready-made: the speed is written several times a second.
    private static readonly string[] figures = [.. Enumerable.Range(0, 160).Select(static n => n.ToString(CultureInfo.InvariantCulture))];

    /// <summary>What moves when the display is placed.</summary>
    public UiRect rTrans = null!;
    public KrUIText labelSpeed = null!, labelGear = null!, labelSpeedUnit = null!;

    /// <summary>Switches the controls on the screen.</summary>
    public KrUIButton speedDisplayButton = null!;

    /// <summary>The plate behind the gear's letter, hidden without a letter.</summary>
    public SceneObject? gearPlate;

    /// <summary>Set where no control ever lies below the display: then it need not move up.</summary>
    public bool staysLow;

    public void SetActive(bool enable)
    {
        Object.SetActive(enable);
        if (enable)
        {
            UpdateSpeedUnit();
            UpdateDisplay();
            return;
        }
        CancelInvoke(ClearGear);
        ClearGear();
    }

    public void UpdateSpeedUnit()
    {
        bool isMetric = KrGameSettings.DataInstance.speedModel == KrGameSettings.KrSpeedModel.Kmh;
        labelSpeedUnit.SetLocaKey(isMetric ? KrText.settings_kmh : KrText.settings_mph);
    }

    public void UpdateDisplay()
    {
        if (!KrMachineManager.CurrentMachine) return;
        int speed = (int)MathF.Round(KrMachineManager.CurrentMachine.CurrentDisplaySpeed, MidpointRounding.AwayFromZero);
        string text = speed < figures.Length ? figures[speed] : speed.ToString(CultureInfo.InvariantCulture);
        if (ReferenceEquals(text, labelSpeed.Content)) return;
        labelSpeed.Content = text;
        UiRect unit = labelSpeedUnit.UiRect;
        unit.AnchoredPosition = new(labelSpeed.UiRect.AnchoredPosition.X + Figure.Measure(text) + GapBeforeUnit,
            unit.AnchoredPosition.Y);
    }

    public void SetPosition(float yPos)
    {
        if (!staysLow && !KrAdministration.IsConsole) rTrans.AnchoredPosition = new(0, yPos);
    }

    /// <summary>Shows a letter for a second.</summary>
    public virtual void SetGear(string gear)
    {
        labelGear.Content = gear;
        if (gearPlate != null) gearPlate.SetActive(true);
        CancelInvoke(ClearGear);
        Invoke(ClearGear, SecondsOfGear);
    }

    public void ClearGear()
    {
        labelGear.Content = "";
        if (gearPlate != null) gearPlate.SetActive(false);
    }
}
