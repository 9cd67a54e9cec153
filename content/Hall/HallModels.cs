namespace Kr.Content.Hall;

/// <summary>Loads the model of the machine on show in the background, so that the page does not stop for it.</summary>
internal static class HallModels
{
    /// <summary>Machines are washed before they are shown; paint mirrors the hall then.</summary>
    private const float Dirt = 0.2f;

    private static KrMachine.MachineID wanted;
    private static Task loading = Task.CompletedTask;

    private static bool IsLoading
    {
        get
        {
            if (MainThread.WaitsForWork) Task.WaitAny(loading);
            return !loading.IsCompleted;
        }
    }

    /// <summary>Null until the model is there; asked again in each frame.</summary>
    public static SceneObject? Make(KrMachine.MachineID machine)
    {
        string name = machine.ToString();
        if (wanted != machine)
        {
            if (IsLoading) return null;
            if (wanted != KrMachine.MachineID.Undefined) Models.Release(wanted.ToString()); // the player has looked on before it was shown
            wanted = machine;
            loading = Task.Run(() => Models.Load(name));
        }
        if (IsLoading) return null;
        wanted = KrMachine.MachineID.Undefined;
        loading = Task.CompletedTask; // the finished one would hold the model
        SceneObject? made = Models.Create(name);
        Models.Release(name);
        if (!made) return null;
        foreach (MeshRenderer part in made.GetAllInChildren<MeshRenderer>()) part.Dirt = Dirt;
        SceneObject? hook = made.Get<ModelRig>()!.Find("Hook");
        if (hook) hook.SetActive(false); // its ropes belong to the machine that moves
        return made;
    }
}
