namespace Kr;

/// <summary>Where one console keeps companies. Its port fills this in; everywhere else nothing happens.</summary>
[Unused]
public sealed class KrPS4StorageManager
{
    public void Init() { }

    public void InitSaveData() { }
}
