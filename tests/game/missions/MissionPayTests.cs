/*
 * Plays missions of two parts, worth 1000 and 500, several times on one profile and checks that no
 * part is paid twice before its time. Earn plays one round from creation to end and returns what
 * it added to the player's money, while its callback does or skips parts through Do. The rounds
 * are linked by what the profile remembers of earlier ones, so the order of the Earn calls within
 * a test matters.
 */
using Kr;
using Kr.Mission;

namespace Game.Tests;

/// <summary>Whoever begins a mission, gives it up and begins it again could live on its first part.</summary>
public sealed class MissionPayTests : MissionsFixture
{
    [Fact]
    public void A_part_pays_once_until_the_mission_is_finished()
    {
        Assert.Equal(1000, Earn(mission => Do(mission, 0, 1), isGivenUp: true));

        // The second round begins at part 1, because part 0 was done when the first was given up.
        // Giving up here earns nothing.
        Assert.Equal(0, Earn(static mission => Assert.Equal(1, mission.CurrentSubmissionIndex), isGivenUp: true));
        Assert.Equal(500, Earn(static mission =>
        {
            Assert.Equal((1, 500), (mission.CurrentSubmissionIndex, mission.metaData.GetProfitLeft()));
            Do(mission, 1, 1);
        }, isGivenUp: false));

        // Once the mission has been finished, the next round starts from the beginning and pays
        // the full 1500.
        Assert.Equal(1500, Earn(DoAll, isGivenUp: false));
    }

    /// <summary>He got in, skipped all the rest, and was paid for getting in as often as he liked.</summary>
    [Fact]
    public void Who_skips_is_paid_for_the_beginning_once_and_who_does_all_of_it_in_full()
    {
        Assert.Equal([400, 0], [Earn(SkipRest, isGivenUp: false), Earn(SkipRest, isGivenUp: false)]);
        // The elements run from left to right, each as a round of its own. The 400 are paid
        // already, so skipping part 0 again gives 0. The next round begins at part 1, where one
        // skip is enough to end it.
        Assert.Equal([0, 0, 0], [Earn(SkipFirst, isGivenUp: true), Earn(Skip, isGivenUp: false), Earn(SkipRest, isGivenUp: false)]);
        // Doing everything pays in full, without taking off the earlier 400. After that, the
        // beginning can earn its 400 once more.
        Assert.Equal([1500, 400], [Earn(DoAll, isGivenUp: false), Earn(SkipRest, isGivenUp: false)]);

        static void SkipRest(KrMission mission)
        {
            SkipFirst(mission);
            Skip(mission);
        }

        static void SkipFirst(KrMission mission)
        {
            Do(mission, 0, 0.4f);
            Skip(mission);
        }

        static void Skip(KrMission mission)
        {
            mission.SkipCurrentSubmission();
            Frames(mission, 12);
        }
    }

    /// <summary>Whoever skips the rest isn't paid for it, and may still learn it.</summary>
    [Fact]
    public void A_lesson_pays_once_and_later_only_what_is_new()
    {
        IdleManager.Add<Kr.VisualFx.KrVisualFxSystem>(); // lessons begin at noon
        // Spreading the query runs the three rounds once each and in this order.
        int[] paid = [.. ((float[])[0.4f, 1, 1]).Select(share => Earn(mission =>
        {
            Do(mission, 0, share);
            // With a full share, part 0 has ended by itself, and a skip would hit part 1.
            if (share < 1) mission.SkipCurrentSubmission();
            Frames(mission, 12);
            Do(mission, 1, 1);
        }, isGivenUp: false, KrMissionType.Tutorial))];
        // First 0.4 * 1000 and the 500, then the missing 600 of part 0, then nothing.
        Assert.Equal([400 + 500, 600, 0], paid);
    }

    /// <summary>What was earned before the company was saved counts, too.</summary>
    [Fact]
    public void What_was_paid_is_known_after_loading()
    {
        Earn(mission => Do(mission, 0, 1), isGivenUp: true);
        Assert.True(Kr.Persistence.KrSerializableObjectManager.SerializeProfile());
        // After the reload, the second round can know of the first only through the save.
        Reload();
        Assert.Equal(0, Earn(static mission => Assert.Equal(1, mission.CurrentSubmissionIndex), isGivenUp: true));
    }

    /// <summary>A stopped mission asked for the money for material that was built in already.</summary>
    [Fact]
    public void Who_goes_on_with_a_mission_needs_money_only_for_what_is_left()
    {
        KrMission mission = Create([Task(1000)], [Task(500)]);
        int[] costs = [70_000, 300];
        foreach (var (part, cost) in costs.Index()) mission.metaData.submissions[part].conditions[0].customCosts = cost;
        Assert.Equal(70_300, mission.metaData.MoneyToBegin);
        Start(mission);
        Frames(mission, 12);
        Do(mission, 0, 1);
        // Taken before giving up, since the mission is gone afterwards while its offer is still
        // examined.
        KrMissionMetaData offer = mission.metaData;
        GiveUp(mission);
        // Brings the balance to exactly 200. Part 1 costs 300, so 100 are missing.
        Profile.AdjustPlayerMoney(200 - Profile.PlayerMoney);
        Assert.Equal((300, 100), (offer.MoneyToBegin, offer.MissionRequirements.neededMoneyForMission));
    }

    [Fact]
    public void What_a_mission_pays_that_is_done_at_once_stands_on_the_months_sheet()
    {
        Assert.Equal(1500, Earn(static mission => mission.FulfillMission(null, withRewards: true), isGivenUp: false));
        // Single also demands that both parts stand in one row.
        Assert.Equal(1500,
            Profile.Data.CurrentSheet.Transactions.Single(static row => row.TransactionItem == TransactionItem.Mission).Value);
    }

    /// <summary>Takes a mission of two parts, which pay 1000 and 500.</summary>
    private static int Earn(Action<KrMission> play, bool isGivenUp, KrMissionType type = KrMissionType.Contract)
    {
        KrMission mission = Create([Task(1000)], [Task(500)]);
        mission.metaData.missionType = type;
        int money = Profile.PlayerMoney;
        Start(mission);
        // Gives the mission time to pass over parts done earlier, before the callback looks at the
        // current one.
        Frames(mission, 12);
        play(mission);
        if (isGivenUp) GiveUp(mission);
        else Frames(mission, 60);
        // A callback that leaves a part open without giving up fails here.
        Assert.False(mission);
        return Profile.PlayerMoney - money;
    }

    private static void DoAll(KrMission mission)
    {
        Do(mission, 0, 1);
        Do(mission, 1, 1);
    }

    private static void Do(KrMission mission, int part, float share)
    {
        // Sets the progress, it doesn't add to it. Below 1 the part stays open.
        TasksOf(mission, part)[0].Done = share;
        Frames(mission, 12);
    }
}
