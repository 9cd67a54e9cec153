/*
 * Pours concrete from a mixer's drum over the chute and compares what leaves the drum with what
 * lies in the form. Show swings the chute into place first, because the form is built under its
 * end. It then fills the drum, opens it for a while, closes it and weighs up both sides.
 */
using System.Numerics;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.MachineSystem;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Journeys;

/// <summary>Lets concrete run over its chute into a form: all of it arrives there.</summary>
public sealed class PoursOverItsChute(KrMachine machine, Action step) : Proof(machine, step)
{
    /// <summary>Cubic metres that the drum holds.</summary>
    private static readonly Dictionary<KrMachine.MachineID, float> promised = new()
    {
        [KrMachine.MachineID.Ostrin_T66_Mixer_8x6] = 9,
        [KrMachine.MachineID.DROVIK_VS_C90_ConcreteMixer] = 10,
        [KrMachine.MachineID.CV_K88_Mixer] = 13,
    };

    /// <summary>
    /// Mixers with a pumping boom also have a drum, but no chute to pour over.
    /// </summary>
    protected override bool IsMeant => Machine.GetInChildren<KrConcreteGathererComponent>() && !HasPumpingBoom;

    protected override void Show(Camera camera)
    {
        KrConcreteGathererComponent drum = Machine.GetInChildren<KrConcreteGathererComponent>()!;
        CheckFigure(PromiseOf(Machine, promised), drum.maxFillAmount, "its drum");
        SiteField.Put(Machine, 24, Rest);
        var driver = new MixerDriver(Machine, Step);
        driver.SwingChute(0);
        Rest(1);
        var place = new SceneObject("Form to fill");
        // Read once, after the chute has come to rest: the form doesn't follow it later.
        place.Transform.Position = driver.End with { Y = Machine.GetPosition().Y + 0.05f };
        KrConcreteLogicParent form = Slab.Box(0.3f, default, 3, 3.5f).Build().GetInChildren<KrConcreteLogicParent>()!;
        form.InitConcrete(place.Transform, Vector3.Zero, Quaternion.Identity);

        drum.FillState = 1;
        Rest(1);
        // Taken after the full drum has had a second to settle, and before it is opened.
        double before = drum.CurrentFillAmount;
        RingMenu.Choose(Function.Machine_EnableConcretePouring, Step);
        Rest(5);
        camera("5 pours", new(5, 3, -9), new(0, 0.6f, -5));
        RingMenu.Choose(Function.Machine_DisableConcretePouring, Step);
        // Gives concrete that is still falling time to arrive, or it would count as lost.
        Rest(2);
        // State is the share of the form that is full: 0.25 of 4 m³ is 1 m³.
        double lost = before - drum.CurrentFillAmount, gained = form.State * form.CubicVolume;
        Figures.Add($"{gained:0.000} of {lost:0.000} m³ arrive");
        // At least 0.3 m³ must flow, so that a trickle proves nothing; of 1.5 m³ less than 0.015
        // may go astray.
        Check(lost > 0.3 && Math.Abs(lost - gained) < 0.01 * lost, $"{lost:0.000} m³ leave the drum, and {gained:0.000} lie in the form");
        form.Object.Destroy();
        place.Destroy();
        Step();
    }
}
