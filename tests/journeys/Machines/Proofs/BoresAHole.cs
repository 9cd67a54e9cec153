/*
 * Bores one hole by keys and keeps account of the earth in it. Show brings the machine to work,
 * raises the mast if it lies, empties the auger and then takes the sum of ground and auger as the
 * amount that must stay the same. It compares that sum once with the auger full and once after
 * ThrowOff has emptied it beside the hole. The Bore point ties the steps together: the hole is
 * measured there after the auger has swung away.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Raises its mast, fills its auger in the ground and throws all of the earth off beside the hole.</summary>
public sealed class BoresAHole(KrMachine machine, Action step) : Proof(machine, step)
{
    /// <summary>Share of the earth that may go astray.</summary>
    private const double Astray = 0.01;

    protected override bool IsMeant => Machine.GetInChildren<KrDrillingComponent>();

    protected override void Show(Camera camera)
    {
        SiteField.Put(Machine, 16, Rest);
        Tap(KeyCode.Tab);
        for (int i = 0; i < 600 && Machine.currentMachineState != KrMachineState.Function1; i++) Step();
        // A mast state near 0 means that it stands, so anything above 0.01 still has to be raised.
        if (Part("Mast").state > 0.01f) Raise();
        var driver = new DrillDriver(Machine, Step);
        KrDrillingComponent auger = driver.Auger;
        if (auger.CurrentFillAmount > 0) // from moving its parts
        {
            ThrowOff(driver);
            // Back over Bore, because the depth of the open hole is measured at that point later.
            driver.SwingOver(Machine.MainTransform!.ToWorldPoint(Bore));
        }
        // Taken after the auger was emptied, so earth it picked up before counts as part of the
        // ground.
        double earth = SiteField.Volume + auger.CurrentFillAmount;
        float ground = SiteField.HeightAt(auger.WorldTerrainCheckPosition);
        Hold(KeyCode.DownArrow, true);
        Hold(KeyCode.S, true);
        // Ends when the auger is full or after 5400 steps; the check below tells which of them it
        // was.
        for (int i = 0; i < 5400 && !auger.MaxFillStateReached; i++) Step();
        Hold(KeyCode.S, false);
        Hold(KeyCode.DownArrow, false);
        float depth = ground - SiteField.HeightAt(auger.WorldTerrainCheckPosition);
        camera("5 bores", new(9, 4, 9), new(0, 2, 3));
        double load = auger.CurrentFillAmount, lost = earth - SiteField.Volume - load;
        Check(auger.MaxFillStateReached, $"its auger is full, not {auger.FillState:0%} at {depth:0.0} m");
        // With 2 m³ in the auger, up to 0.02 m³ may be missing or too much.
        Check(Math.Abs(lost) < load * Astray, $"the auger has all that the ground lacks, but for {lost:0.00} m³");

        ThrowOff(driver);
        camera("6 throws off", new(9, 5, 8), new(1, 0.5f, 3));
        lost = earth - SiteField.Volume;
        // The auger now hangs beside the hole, so its own check position would give the wrong
        // spot.
        float now = ground - SiteField.HeightAt(Machine.MainTransform!.ToWorldPoint(Bore));
        Check(auger.CurrentFillAmount <= 0, "the auger is empty");
        Check(Math.Abs(lost) < load * Astray, $"all of {load:0.00} m³ lie on the ground, but for {lost:0.00}");
        Check(now > depth * 0.8f, $"the hole stays open: {now:0.0} of {depth:0.0} m");
        Figures.Add($"{load:0.00} m³ out of {depth:0.0} m, {load - lost:0.00} thrown off");
    }

    /// <summary>Below the drive, before the machine.</summary>
    private static readonly Vector3 Bore = new(0, 0, 3.95f);

    /// <summary>Beside the hole.</summary>
    private void ThrowOff(DrillDriver driver)
    {
        // Up first, since the auger may still be down in the hole when it is to swing.
        driver.RaiseAll();
        driver.SwingOver(driver.Drive + Machine.MainTransform!.Right * 4);
        RingMenu.Choose(static item => item.ToolTip == KrText.rotaryDrillingUnload.Translate(), "unloading", Step);
        for (int i = 0; i < 900 && driver.Auger.CurrentFillAmount > 0; i++) Step();
        Rest(4);
    }

    private void Raise()
    {
        RingMenu.Choose(static item => item.ToolTip == KrText.toggleExtension.Translate(), "mast", Step);
        for (int i = 0; i < 3600 && (Part("Mast").state > 0.01f || Part("MastTop").state > 0.01f); i++) Step();
        Rest(2);
        Check(Part("Mast").state < 0.01f, "its mast stands");
    }
}
