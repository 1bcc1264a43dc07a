# The names that a source file declares outside of functions and classes, one a line.
/^[A-Za-z]/ && !/^(namespace|using|template|extern|return|case|public|private|protected|TEST|INSTANTIATE|REGISTER|ROUTE|DESCRIBE)/ {
    line = $0
    if (match(line, /^(struct|class|enum class|enum|union) +[A-Za-z_0-9]+/)) {
        count = split(substr(line, RSTART, RLENGTH), words, " ")
        print words[count]
        next
    }
    sub(/[(={;\[].*/, "", line)
    while (gsub(/<[^<>]*>/, "", line)) {}
    sub(/ +$/, "", line)
    if (match(line, /[ &*][A-Za-z_0-9]+$/)) print substr(line, RSTART + 1)
}
