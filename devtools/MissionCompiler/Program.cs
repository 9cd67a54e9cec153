using System.Reflection;

// Makes a file of each mission while the content is being built: Program CONTENT_ASSEMBLY OUTPUT_FOLDER.
// The content can't be referenced, for its own build runs this.
Assembly content = Assembly.LoadFrom(Path.GetFullPath(args[0]));
MethodInfo write = content.GetType("Kr.Content.Missions.AllMissions", throwOnError: true)!.GetMethod("Write")!;
List<string> faults = write.CreateDelegate<Func<string, List<string>>>()(args[1]);
foreach (string fault in faults) Console.WriteLine("content/Missions : error MISSION: " + fault);
return faults.Count == 0 ? 0 : 1;
