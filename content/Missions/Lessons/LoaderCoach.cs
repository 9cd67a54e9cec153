using Kr.Localization;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine;

namespace Kr.Content.Missions.Lessons;

/// <summary>Looks on while the player takes material from a heap with a loader, and empties the bucket elsewhere.</summary>
/// <param name="heap">Its middle on the site.</param>
/// <param name="place">Where the bucket is emptied, if not onto a truck.</param>
internal sealed class LoaderCoach(Vector2 heap, Vector2 place = default, MachineID truck = MachineID.Undefined) : HintGuide
{
    private readonly PlayersLoader loader = new();

    /// <summary>Its work goes round: he fills the bucket, carries it, tips it out, and comes back, also when a task is done.</summary>
    protected internal override Word? Decide(KrMissionCondition task)
    {
        bool isBucketsTask = task is KrConditionMachineFill && truck == MachineID.Undefined;
        if (!loader.Look(task, When.OnSite(task, heap), isSmallLoadEnough: !isBucketsTask)) return KrText.Loader_seat;
        LoadersTruck? taker = loader.Truck.Look(truck) ? loader.Truck : null;
        if (taker?.Miss is { } miss) return miss;
        if (taker is { IsBelowBucket: true } && (loader.HasLoad || loader.IsUp)) return taker.TipInto();
        if (loader.IsPressed) return KrText.Loader_room;
        bool isDone = task.Progress == 1;
        bool isToTip = task is KrConditionMachineFill { fillDirection: FillDirection.Empty } || isDone && task is KrConditionMachineTrigger;
        if (isToTip && (loader.HasLoad || !isDone))
            return loader.TipOut() with { Goal = When.OnSite(task, place), IsThere = true, Stand = () => Lesson.GateAt(place) };
        if (!loader.HasLoad && (isDone || task is KrConditionMachineFill || loader.IsInHeap)) return Fill(task, taker);
        return Carry() ?? taker?.ComeTo() ?? loader.GoTo(When.OnSite(task, place), KrText.HeapToHeap_carry);
    }

    private Word Fill(KrMissionCondition task, LoadersTruck? taker)
    {
        Vector3 goal = When.OnSite(task, heap);
        if (loader.IsReady) return loader.IsInHeap && !loader.IsHeld ? KrText.Loader_drive : loader.GoTo(goal, KrText.Loader_toHeap);
        if (taker?.IsToLeave() == true) return taker.Leave;
        if (loader.IsInEarth) return loader.IsInHeap && loader.HasSome ? KrText.Loader_again : loader.BackOut;
        return loader.LayDown() with { Goal = goal, IsThere = true }; // he sees where it goes on
    }

    /// <returns>Null when he has the load out of the heap and can drive on.</returns>
    private Word? Carry()
    {
        if (loader.IsHeld) return loader.BackOut;
        if (!loader.IsCurled) return loader.Curl();
        if (!loader.IsLifted) return KrText.Loader_room;
        return loader.IsInHeap ? loader.BackOut : null;
    }
}
