namespace Kr;

/// <summary>Keeps choices by name: whole numbers, numbers and texts.</summary>
public interface IKrPlayerPrefs
{
    /// <summary>Called now and then to write what has waited.</summary>
    void UpdateModule();

    void DeleteAll(bool instantSave = false);

    void DeleteKey(string key, bool instantSave = false);

    bool HasKey(string key);

    void Save();

    void SetFloat(string key, float value, bool instantSave = false);

    void SetInt(string key, int value, bool instantSave = false);

    void SetString(string key, string value, bool instantSave = false);

    float GetFloat(string key, float _default = 0);

    int GetInt(string key, int _default = 0);

    string GetString(string key, string _default = "");
}
