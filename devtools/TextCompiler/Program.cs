using DevTools.Texts;

// Makes the game's language file: TextCompiler FOLDER OUTPUT
var texts = new GameTexts(args[0]);
if (texts.Faults.Count == 0) texts.Write(args[1]);
foreach (string fault in texts.Faults) Console.WriteLine(fault);
return texts.Faults.Count == 0 ? 0 : 1;
