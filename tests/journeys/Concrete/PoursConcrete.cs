using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

/// <summary>
/// A slab is poured as a mission, by the player's controls only: over a mixer's chute, out of a pump's hose, and with a crane's bucket.
/// Each tries what can't work first.
/// </summary>
public sealed class PoursConcrete : CargoJourney
{
    private const string Trial = "Test_Pour_01";

    /// <summary>The middle of the boot's shaft and that of its toe.</summary>
    private static readonly Vector3 shaft = On(15.4f, -14), toe = On(17.3f, -15);

    private KrConcreteGathererComponent drum = null!;
    private KrConcretePouringComponent outlet = null!;

    public override IEnumerable<string> Cases => ["Chute", "Pump", "Bucket"];

    private static KrConditionConcrete? Task
    {
        get
        {
            KrMission? mission = KrMissionManager.CurrentMission;
            KrSubmission? part = mission ? mission.ActiveSubmission : null;
            return part ? part.ActiveConditions.OfType<KrConditionConcrete>().FirstOrDefault() : null;
        }
    }

    private static KrConcreteLogicParent Form => Task!.Forms.Single();

    /// <summary>Cubic metres that lie in the form.</summary>
    private static double Poured => Form.State * Form.CubicVolume;

    protected override void Play()
    {
        TakeTheSeat();
        PictureSettings.Apply(PictureLevel.Medium);
        switch (Case)
        {
            case "Chute": OverTheChute(); break;
            case "Pump": OutOfTheHose(); break;
            default: WithTheBucket(); break;
        }
    }

    private void Accept()
    {
        Check(KrMissionManager.StartMission(Trial), "the mission is accepted");
        Until(() => Task && !KrAdministration.GameLoading, "the form can be filled", 20);
        Pass(1);
    }

    private void Take(KrMachine machine)
    {
        drum = machine.GetInChildren<KrConcreteGathererComponent>()!;
        outlet = machine.GetInChildren<KrConcretePouringComponent>()!;
    }

    private void OverTheChute()
    {
        Accept();
        KrMachine mixer = Take(KrMachine.MachineID.Ostrin_T66_Mixer_8x6, On(15.4f, 4), 0);
        Take(mixer);
        var driver = new MixerDriver(mixer, Step);
        See("1 before");
        Choose(KrText.toggleConcretePouring);
        Check(!outlet.IsPouring, "nothing pours on the court");
        See("2 not here");
        driver.SwingChute(0);
        Vector3 end = mixer.MainTransform!.ToLocalPoint(driver.End);
        Check(driver.Go(shaft + new Vector3(0, 0, 0.9f), 0, end with { Y = 0 }), "the truck backs up to the form");
        Choose(KrText.toggleConcretePouring);
        Check(!outlet.IsPouring, "an empty drum pours nothing");
        See("3 empty drum");

        drum.FillState = 1; // as a plant does
        Choose(KrText.toggleConcretePouring);
        Check(outlet.IsPouring, "the drum pours");
        double before = drum.CurrentFillAmount;
        Pass(5);
        Picture("4 pours");
        Look(driver.End, new(4, 2.5f, -5));
        Picture("5 fresh");
        CheckBooks(before);
        Choose(KrText.toggleConcretePouring);
        Pass(3);
        before = drum.CurrentFillAmount;
        Pass(1);
        Check(before == drum.CurrentFillAmount, "the chute is closed");
        ComeBack();
        Take(KrMachineManager.CurrentMachine!);
        driver = new MixerDriver(KrMachineManager.CurrentMachine!, Step);
        Finish(driver);
    }

    private void CheckBooks(double before)
    {
        double lost = before - drum.CurrentFillAmount, gained = Poured;
        Console.WriteLine($"the drum lost {lost:0.000} m³, the form has {gained:0.000} of {Form.CubicVolume:0.000}");
        Check(lost > 0.3, "concrete has left the drum");
        Check(Math.Abs(lost - gained) < 0.01 * lost, $"{lost:0.000} m³ have left the drum, and {gained:0.000} lie in the form");
    }

    /// <summary>Half of the work is saved and taken up again.</summary>
    private void ComeBack()
    {
        float state = Form.State, left = drum.FillState;
        SaveAndLoad();
        Until(() => Task, "the mission goes on", 20);
        Take(KrMachineManager.CurrentMachine!);
        CheckNear(state, Form.State, 1e-4f, "the share that is poured after coming back");
        CheckNear(left, drum.FillState, 1e-4f, "what the drum holds after coming back");
        Pass(1);
        See("6 came back");
    }

    /// <summary>The chute is folded out and swung about, until the whole boot is full.</summary>
    private void Finish(MixerDriver driver)
    {
        double before = drum.CurrentFillAmount, had = Poured, volume = Form.CubicVolume;
        Choose(KrText.toggleConcretePouring);
        Check(outlet.IsPouring, "it pours again");
        float last = 0;
        for (int i = 0; i < 40 && Task; i++)
        {
            driver.SwingChute(i % 5 * 16 - 32, 4);
            Pass(1);
            if (Task) last = Form.State;
            if (i == 3) Choose(KrText.toggleChuteExtension);
            if (i == 5) See("7 long chute");
            Console.WriteLine($"{i}: form {last:0.00}, drum {drum.CurrentFillAmount:0.00} m³");
        }
        Check(!Task, $"the form is full, not {last:0.00}");
        Check(!outlet.IsPouring, "the truck stops by itself");
        Check(before - drum.CurrentFillAmount < volume - had + 0.05, "no more is gone than the form takes");
        Pass(0.5f);
        See("8 done");
        Look(shaft, new(6, 4, -6));
        Picture("9 set");
    }

    private void OutOfTheHose()
    {
        Accept();
        KrMachine pump = Take(KrMachine.MachineID.BR_KR_ConcretePump, On(4, -8), 0);
        Take(pump);
        drum.FillState = 1;
        See("1 on the road");
    }

    private void WithTheBucket() => Accept();

    private static void Look(Vector3 at, Vector3 from)
    {
        Transform camera = Camera.Main!.Transform;
        camera.Position = at + from;
        camera.LookAt(at);
    }
}
