namespace Kr;

/// <summary>Asks the player for one input of a gamepad after the other and keeps what was pressed for each.</summary>
public sealed class KrControllerSetupWizard
{
    public enum ScanType { Button = 0, Axis = 1 }

    public enum PossibleInputs
    {
        A = 0,
        B = 1,
        X = 2,
        Y = 3,
        Start = 4,
        BumperRight = 5,
        BumperLeft = 6,
        TriggerRight = 7,
        TriggerLeft = 8,
        DPadHorizontal = 9,
        DPadVertical = 10,
        ThumbstickLeftHorizontal = 11,
        ThumbstickLeftVertical = 12,
        ThumbstickRightHorizontal = 13,
        ThumbstickRightVertical = 14,
    }

    private const int Count = 15;

    private readonly OrderedDictionary<PossibleInputs, SetupItem> items = [];

    public KrControllerSetupWizard()
    {
        for (int i = 0; i < Count; i++)
        {
            var id = (PossibleInputs)i;
            ScanType type = id < PossibleInputs.TriggerRight ? ScanType.Button : ScanType.Axis;
            items.Add(id, new SetupItem(id, type, (PossibleInputs)((i + 1) % Count), (PossibleInputs)((i + Count - 1) % Count)));
        }
    }

    public IReadOnlyDictionary<PossibleInputs, SetupItem> Items => items;

    public PossibleInputs CurrentItemID { get; private set; }

    public SetupItem CurrentItem => items[CurrentItemID];

    public bool CurrentItemFinished => CurrentItem.finished;

    public ScanType CurrentScanType { get => CurrentItem.type; set => CurrentItem.type = value; }

    public int CurrentItemIndex() => (int)CurrentItemID;

    public int ItemCount() => items.Count;

    public bool AllStepsFinished() => items.Values.All(static item => item.finished);

    /// <summary>The step takes the other kind of input from now on and forgets what it has.</summary>
    public void UpdateCurrentScanFlag(ScanType newType)
    {
        CurrentItem.type = newType;
        ClearCurrentItem();
    }

    public void ClearCurrentItem() => CurrentItem.Clear();

    /// <summary>After the last step comes the first.</summary>
    public void Next() => CurrentItemID = CurrentItem.nextID;

    public void Previous() => CurrentItemID = CurrentItem.previousID;

    public void UpdateCurrentItem(KeyCode keyCode)
    {
        CurrentItem.keyCode = keyCode;
        UpdateFinishedState();
    }

    public void UpdateCurrentItem(int axis, bool add)
    {
        if (add && axis >= 0) CurrentItem.axes.AddIfNotContained(axis);
        else if (!add) RemoveAxis(CurrentItemID, axis);
        UpdateFinishedState();
    }

    public void RemoveAxis(PossibleInputs id, int axis)
    {
        if (items.TryGetValue(id, out SetupItem? item)) item.axes.Remove(axis);
    }

    public void UpdateFinishedState() => CurrentItem.finished = CurrentItem.keyCode != KeyCode.None || CurrentItem.axes.Count > 0;

    /// <summary>One step: the input it asks for and what the player has pressed or moved.</summary>
    public sealed class SetupItem(PossibleInputs id, ScanType type, PossibleInputs nextID, PossibleInputs previousID)
    {
        public readonly PossibleInputs id = id, nextID = nextID, previousID = previousID;
        public readonly List<int> axes = [];
        public ScanType type = type;
        public KeyCode keyCode;
        public bool finished;

        /// <summary>The first axis that was moved, or -1.</summary>
        public int Axis => axes.Count > 0 ? axes[0] : -1;

        public void Clear()
        {
            axes.Clear();
            keyCode = KeyCode.None;
            finished = false;
        }

        /// <summary>The name of the key or axis that was captured, or "None".</summary>
        public string Input => type == ScanType.Button ? keyCode.ToString() : axes.Count > 0 ? $"Axis_{Axis}" : "None";

        public override string ToString() => $"{id} - {Input}";
    }
}
