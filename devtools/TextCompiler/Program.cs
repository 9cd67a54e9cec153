using DevTools.Texts;

// Makes the game's language file: TextCompiler FOLDER OUTPUT [FOLDERS OF FONTS…]
var texts = new GameTexts(args[0]);
texts.CheckLetters(new GameFonts(args[2..]));
if (texts.Faults.Count == 0) texts.Write(args[1]);
foreach (string fault in texts.Faults) Console.WriteLine(fault);
return texts.Faults.Count == 0 ? 0 : 1;
