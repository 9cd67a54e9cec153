using System.Numerics;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;

namespace Journeys;

// Work with concrete, as missions ask for it.
public abstract partial class MissionJourney
{
    /// <summary>Swings a mixer's chute over the boards until they are full. The truck stands before them.</summary>
    protected void PourAll()
    {
        const int MostSwings = 40;
        KrMachine mixer = KrMachineManager.CurrentMachine!;
        var driver = new MixerDriver(mixer, Step);
        KrConcretePouringComponent outlet = mixer.GetInChildren<KrConcretePouringComponent>()!;
        Vector3 end = mixer.MainTransform!.ToLocalPoint(driver.End);
        Console.WriteLine($"the chute ends {end} from the truck's middle");
        for (int i = 0; i < MostSwings && Task<KrConditionConcrete>(); i++)
        {
            if (!outlet.IsPouring && outlet.IsOverConcrete) ChooseByKeys(KrText.toggleConcretePouring);
            if (i == 2) See("3 pours");
            driver.SwingChute(i % 5 * 22 - 44, 5);
            Pass(1);
            if (i % 5 == 0) Console.WriteLine($"swing {i}: form {PouredState:0.00}");
        }
        Check(!Task<KrConditionConcrete>(), $"the boards are full, not {PouredState:0.00}");
    }

    private static float PouredState => Task<KrConditionConcrete>() is var task && task ? task.Forms[0].State : 1;

    /// <summary>Turns in the street and backs up until the end of the mixer's chute is over a place on the site.</summary>
    protected void BackUpTo(float right, float ahead)
    {
        KrMachine mixer = KrMachineManager.CurrentMachine!;
        EnterFrom(right, "the mixer stands before the boards", () =>
        {
            var driver = new MixerDriver(mixer, Step);
            driver.TurnTo(Inwards + 180);
            return driver.BackUpTo(OnSite(right, ahead), Inwards + 180, seconds: 60);
        });
    }

    /// <summary>Fills a mixer's drum below the chute of a gravel plant, coming from the street.</summary>
    protected void FillDrum(string plant)
    {
        KrMachine mixer = KrMachineManager.CurrentMachine!;
        KrConcreteGathererComponent drum = mixer.GetInChildren<KrConcreteGathererComponent>()!;
        Parcel yard = Layout.Shared[plant];
        Vector3 mouth = AllPlaces.Get(plant).Chutes.First(static chute => chute.Label == "CONCRETE").Mouth;
        Drive(static () => false, 300, yard.At(mouth.X, mouth.Z - 34));
        var driver = new MixerDriver(mixer, Step);
        driver.TurnTo(Degrees(yard.Inwards));
        Check(driver.GoBelow(OnYard(plant, mouth), Degrees(yard.Inwards), seconds: 60), "the mixer is below the chute");
        Tap(KeyCode.Space);
        Until(() => drum.FillState > 0.99f, "the drum is full", 90);
        driver.Go(OnYard(plant, mouth with { Z = mouth.Z - 26 }), Degrees(yard.Inwards), seconds: 60); // out as it came in
        driver.TurnTo(Degrees(-yard.Inwards));
    }
}
