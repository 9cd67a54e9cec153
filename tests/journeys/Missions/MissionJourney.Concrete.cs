using System.Numerics;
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
        float state = 0;
        for (int i = 0; i < MostSwings && Task<KrConditionConcrete>(); i++)
        {
            state = Task<KrConditionConcrete>()!.Forms[0].State;
            if (!outlet.IsPouring && outlet.IsOverConcrete) ChooseByKeys(KrText.toggleConcretePouring);
            if (i == 2) See("3 pours");
            driver.SwingChute(i % 5 * 22 - 44, 5);
            Pass(1);
            if (i % 5 == 0) Console.WriteLine($"swing {i}: form {state:0.00}");
        }
        Check(!Task<KrConditionConcrete>(), $"the boards are full, not {state:0.00}");
    }
}
