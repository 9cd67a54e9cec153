using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;

namespace Journeys;

// Lessons between the missions of a company. They leave its machines as they were.
public sealed partial class TakesALesson : ICareerMission
{
    private bool isInCareer;

    public string Id => $"the lesson {Case}";

    private static string Machines => string.Join(", ", KrMachineManager.Instance.AllMachineData.Where(static data => data.IsInCompany)
        .Select(static data => $"{data.machineID} {data.machineExistence}"));

    internal static ICareerMission InACareer(string lesson) => new TakesALesson { Case = lesson, isInCareer = true };

    public void Continue(Journey career)
    {
        Join(career);
        CloseWhatCelebrates();
        ReturnRented();
        PlaysByHand.EnterTheFirstTruck(this);
        string before = Machines;
        BeginByHand(lessons[Case].Machine);
        PlayToTheEnd();
        PlaysByHand.EnterTheFirstTruck(this); // one lesson is about storing it
        Check(Machines == before, $"the company has {before} again, and not {Machines}");
    }

    /// <summary>By the company's list, which has what is for everybody or about its own machines, or else at the dealer's.</summary>
    private void BeginByHand(KrMachine.MachineID machine)
    {
        if (Case == "Maintenance") LeaveHome();
        KrMissionMetaData? offer = KrMissionManager.Instance.missionMetaData.Find(offer => IsAbout(offer, machine));
        if (offer is not null) Accept(offer.missionID);
        else
        {
            PlaysByHand.VisitTheDealer(this);
            TryOutAtTheDealer(machine);
        }
        AwaitMission();
    }

    private bool IsAbout(KrMissionMetaData offer, KrMachine.MachineID machine) => machine == KrMachine.MachineID.Undefined
        ? offer.missionID == IdForEverybody
        : offer.missionType == KrMissionType.Tutorial && (offer.tutorialMachine == machine || offer.tutorialMachines.Contains(machine));
}
