using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

/// <summary>
/// One mission of a company's career. Alone it begins with a company that was prepared for it; in a career it follows the one before, with
/// the machines and the money that the company has by then.
/// </summary>
public abstract class CareerJourney : MissionJourney, ICareerMission
{
    public abstract string Id { get; }

    /// <summary>What a company has done before, and the level that it has by then.</summary>
    protected abstract string[] Before { get; }
    protected virtual int Level => 1;

    /// <summary>From the first words to the last.</summary>
    protected abstract void Work();

    /// <summary>Gives a company that was made for this journey what it would have by now.</summary>
    protected virtual void Prepare() { }

    /// <summary>In a career: gets what the mission's offer asks for before it can be accepted.</summary>
    protected virtual void Equip() { }

    protected sealed override void Play()
    {
        if (Before.Length > 0) BeginAfter(Level, Before, Id, Prepare);
        else BeginACareer();
        PlayToTheEnd();
    }

    /// <summary>Rents a machine at the town's dealer and takes its seat, if the company has none.</summary>
    protected void Rent(KrMachine.MachineID id, string name)
    {
        FetchFromDealer(id, "Rent");
        ChangeTo(id, name);
    }

    private void BeginACareer()
    {
        TakeTheSeat();
        Until(static () => KrMissionManager.IsMissionActive, "the first mission begins by itself", 60);
    }

    /// <summary>Goes on in a career: accepts the mission, unless it begins by itself, and plays it.</summary>
    public void Continue(Journey career)
    {
        Join(career);
        if (Before.Length == 0) BeginACareer();
        CloseWhatCelebrates();
        if (!Mission)
        {
            ReturnRented();
            Equip();
            Accept(Id);
        }
        AwaitMission();
        Check(Mission!.metaData.missionID == Id, $"{Id} comes next, not {Mission.metaData.missionID}");
        PlayToTheEnd();
    }

    private void PlayToTheEnd()
    {
        int money = Company.PlayerMoney;
        double start = Clock.Now;
        string next = Mission!.metaData.nextMissionToStart;
        LookWhere();
        Work();
        SeeTheEnd(Id, money, start);
        if (next.Length == 0) return;
        CloseWhatCelebrates();
        Until(() => Mission && KrMissionManager.IsMissionActive && Mission.metaData.missionID == next, $"{next} follows", 20);
    }

    /// <summary>Most missions begin with a flight to their site.</summary>
    private void LookWhere()
    {
        const float Late = 1.5f;
        for (int i = 0; i < 60 && !KrAdministration.CinematicActive; i++) Step();
        if (!KrAdministration.CinematicActive) return;
        Pass(Late);
        Picture("0 where");
    }
}
